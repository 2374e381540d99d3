#include "App/Bots/BotsTest.h"
#include "Combat/Buffs/Modifiers.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Combat/Damage/DamageEventLog.h"
#include "Combat/Projectiles/Zones.h"
#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Events.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Localization/Localization.h"
#include "RecordHelpers/ModifiersHelper.h"
#include "Records/Abilities.h"
#include "Records/Armory.h"
#include "Records/Challenges.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/Projectiles.h"
#include "Records/Talents.h"
#include "Records/Weapons.h"

#include <random>

// What a player reads about an ability, a perk, a talent or a house rule is true: in a match its effect is measured,
// and must give the numbers of the text.
namespace {

using Numbers = std::vector<float>;

struct EffectTextsTest;
struct Effect {
    std::string_view text; // with # for each number
    Numbers (*measure)(EffectTextsTest&);
    const char* weapon = "mac10";
    const char* hero = "survivor";
    float tolerance = 0.06f; // a share of the number
    bool isAboutCriticals = text.find("ritical") != text.npos;
};

// What has a text of its own, and the modifiers that the text is about.
struct Promise {
    String id, text;
    const List<Ref<ModifierRef>>* modifiers;
    Ref<AbilityLevelRef> abilityLevel;
};

// The same numbers each time.
struct SeededRandom final : RandomHelper {
    float GetRange(float min, float max) override { return std::lerp(min, max, Value()); }
    float Value() override { return std::uniform_real_distribution<float>()(engine); }
    std::mt19937 engine;
};

struct EffectTextsTest : BotsTest {
    static constexpr float Endless = 1e6f;

    void SetUp() override {}

    // The text with its numbers, and with # in their places.
    static std::pair<std::string, Numbers> Read(const Promise& promise) {
        const String filled = Common::ModifiersHelper::GenerateDescription(promise.text, *promise.modifiers);
        std::string pattern;
        Numbers numbers;
        const std::string text(filled.View());
        for (size_t at = 0; at < text.size();) {
            char* end = nullptr;
            const float number = std::strtof(text.c_str() + at, &end);
            size_t size = end - (text.c_str() + at);
            if (size > 0 && end[-1] == '.') size--;
            if (std::isdigit(text[at]) || (text[at] == '-' && std::isdigit(text[at + 1]))) {
                pattern += '#';
                numbers.push_back(number);
                at += size;
            } else {
                pattern += text[at++];
            }
        }
        return {pattern, numbers};
    }

    static String TextId(const String& id) { return id; }
    static String TextId(const LocalizedStringId& id) { return id.id; }

    template<class Record, class GetModifiers, class GetTexts>
    void Collect(std::vector<Promise>& promises, GetModifiers getModifiers, GetTexts getTexts) {
        const auto texts = game->GetRootScope().Resolve<ILocalization>();
        for (const Ref<Record> record : reference->GetAll<Record>())
            if (const List<Ref<ModifierRef>>& modifiers = getModifiers(*record); !modifiers.IsEmpty())
                for (const String& id : getTexts(*record))
                    if (!id.IsNullOrEmpty())
                        promises.push_back(
                            {record->id.id, texts->GetString(id), &modifiers, record.template As<AbilityLevelRef>()});
    }
    std::vector<Promise> GetPromises() {
        using namespace Kvd::Features;
        std::vector<Promise> promises;
        const auto modifiers = [](const auto& record) -> const auto& { return record.modifiers; };
        const auto modifierRefs = [](const auto& record) -> const auto& { return record.modifierRefs; };
        const auto description = [](const auto& record) { return std::vector<String>{TextId(record.lidDescription)}; };
        Collect<AbilityLevelRef>(
            promises, modifiers, [](const auto& level) { return std::vector<String>{TextId(level.description)}; });
        Collect<EquipmentPerkRef>(
            promises, modifiers, [](const auto& perk) { return std::vector<String>{TextId(perk.descriptionLid)}; });
        Collect<EquipmentSetBonusRef>(promises, modifierRefs, description);
        Collect<HeroTalentRef>(promises, modifiers, description);
        Collect<PlayerTalentRef>(promises, modifiers, description);
        Collect<MutatorRef>(promises, modifiers, description);
        Collect<WeaponPerkRef>(promises, modifiers, description);
        Collect<HeroPerkRef>(promises, modifierRefs, [](const auto& perk) {
            return std::vector<String>(perk.lidDescriptions.begin(), perk.lidDescriptions.end());
        });
        return promises;
    }

    // A room of its own for each measurement, with a hero who can't die.
    void Prepare(const Promise& promise, const Effect& effect) {
        _promise = &promise;
        frameTime = 0.05;
        Enter(Format("map=map_test,weapon={0},hero={1}", effect.weapon, effect.hero));
        SetHeroHealth(1);
        Room().singleton.services().random = std::make_shared<SeededRandom>();
        log = Room().singleton.currentEventLog = std::make_shared<Kvd::DamageLogRecorder::DamageEventLog>();
        target = fireHold = {};
        _hasLightning = false;
        Match().Get<MiscParamsComponent>().recoilMultiplier = 0;
        for (const ModifiersEntity modifier : Room().modifiers.GetGroup<AllOf<ModifierComponent>>())
            Gameplay::RemoveModifier(modifier); // those of the weapon
        countsCriticals = effect.isAboutCriticals;
        if (!countsCriticals) Gameplay::CreateModifierEntity(Room().modifiers, NoCriticals(), Hero());
        Play(0.2);
    }
    // The hero gets what the text is about.
    void Give() {
        if (const Ref<AbilityLevelRef> last = _promise->abilityLevel)
            for (const Ref<AbilityLevelRef> level : last->ability->levels) {
                Gameplay::AddAbilityLevel(Room(), level);
                if (level == last) break;
            }
        else
            for (const Ref<ModifierRef> record : *_promise->modifiers)
                Gameplay::CreateModifierEntity(Room().modifiers, record, Hero());
        Play(0.2);
    }

    // In percent; a fall is a negative rise.
    Numbers Rise(float (EffectTextsTest::*gauge)()) {
        const float before = (this->*gauge)();
        Give();
        return {((this->*gauge)() / before - 1) * 100};
    }
    Numbers Fall(float (EffectTextsTest::*gauge)()) { return {-Rise(gauge)[0]}; }
    Numbers Gain(float (EffectTextsTest::*gauge)()) {
        const float before = (this->*gauge)();
        Give();
        return {(this->*gauge)() - before};
    }

    GameEntity AddGuest(Vector3 offset, float health = Endless, const char* kind = "mob_simpletank") {
        const GameEntity bot = Spawn(kind, offset);
        bot.Set<BotMindDisabledComponent>(true);
        bot.Replace<HealthComponent>(health, health, health);
        return bot;
    }
    GameEntity Target(float distance = 4) {
        if (target) return target;
        // So tall that nobody hits his head by chance, once he has risen.
        target = AddGuest({0, 0, distance}, Endless, "boss_cold_store");
        target.Set<BossCharacterComponent>(false);
        HoldFire(true);
        Play(1);
        return target;
    }
    static void SetHealth(GameEntity character, float share) {
        auto& health = character.Get<HealthComponent>();
        health.health = health.maxHealth * share;
    }
    static void SetHeroHealth(float share) { Hero().Replace<HealthComponent>(Endless * share, Endless, Endless); }
    static EntityId IdOf(GameEntity entity) { return entity.Get<EntityIdComponent>().id; }
    static GameEntity Weapon() { return Gameplay::GetCurrentWeapon(Room().game, Hero()); }
    static void Load() {
        auto& ammo = Weapon().Get<WeaponAmmoComponent>();
        ammo.ammo = ammo.clipSize;
    }
    void HoldFire(bool holds) {
        if (holds == bool(fireHold)) return;
        if (holds)
            (fireHold = Room().game.CreateEntity()).Set<FireDisabledComponent>(true);
        else
            std::exchange(fireHold, {}).Destroy();
    }

    struct Hit {
        float damage = 0;
        float criticalBonus = 0;
        float time = 0;
        EntityId targetId;
    };
    // Damages of the hero to this guest, or to any, since a place in the log: by his weapon, or by anything else. Hits
    // in the head are left out, as they would hide what is measured.
    std::vector<Hit> Hits(int32_t first, GameEntity guest, bool areByWeapon = true) {
        std::vector<Hit> hits;
        for (int32_t i = first; i < log->events.Count(); i++) {
            const auto& event = log->events[i];
            if (event.invokerId != IdOf(Hero()) || (guest && event.targetId != IdOf(guest)) ||
                areByWeapon != bool(reference->Find<WeaponRef>(event.source)))
                continue;
            float bonus = 0;
            for (int32_t n = 0; n < event.modifiersCount; n++)
                if (const auto& modifier = log->modifiers[event.modifiersStartIndex + n]; modifier.id == "Critical")
                    bonus = modifier.value;
            if (bonus == 0 || countsCriticals)
                hits.push_back({event.modifiedDamage, bonus, event.time, event.targetId});
        }
        return hits;
    }
    // Fires until the guest was hit so often; the magazine never runs out.
    auto Shoot(int32_t count, GameEntity guest = {}) {
        if (!guest) guest = Target();
        const int32_t first = log->events.Count();
        HoldFire(false);
        PlayUntil([&] {
            Load();
            return std::ssize(Hits(first, guest)) >= count;
        }, 90);
        HoldFire(true);
        return Hits(first, guest);
    }

    float ShotDamage() { return Shoot(1).at(0).damage; }
    float CriticalBonus() {
        const auto hits = Shoot(200);
        return std::ranges::max(hits, {}, &Hit::criticalBonus).criticalBonus;
    }
    float CriticalShare() {
        const auto hits = Shoot(1500);
        return 100.f * std::ranges::count_if(hits, [](const Hit& hit) { return hit.criticalBonus > 0; }) / hits.size();
    }
    float RateOfFire() {
        Target();
        return RoundsIn(16) / 16;
    }
    // Rounds that the hero fires in this time, in seconds.
    float RoundsIn(float seconds) {
        HoldFire(false);
        float rounds = 0;
        const auto& ammo = Weapon().Get<WeaponAmmoComponent>();
        Load();
        PlayUntil([&] { return ammo.ammo < ammo.clipSize; }, 5);
        Load();
        for (float time = 0; time < seconds - 0.01f; time += float(frameTime)) {
            Step();
            rounds += ammo.clipSize - ammo.ammo;
            Load();
        }
        HoldFire(true);
        return rounds;
    }
    float WalkingSpeed() {
        Gameplay::GetTransform(Hero()).position({0, 0.1f, 0});
        input.KeyDown(Letter('W'));
        Play(0.5);
        const Vector3 start = HeroPosition();
        Play(1);
        input.KeyUp(Letter('W'));
        return Distance(HeroPosition(), start);
    }
    float MaxHealth() { return Hero().Get<HealthComponent>().maxHealth; }
    float ClipSize() { return Weapon().Get<WeaponAmmoComponent>().clipSize; }
    float GreatestStock() {
        float sum = 0;
        for (const AmmoState& stock : Hero().Get<AmmoStatesComponent>().ammoStates) sum += stock.maxAmount;
        return sum;
    }
    float DamageTaken() {
        const int32_t first = log->events.Count();
        Gameplay::DamageCharacterEntityWithMelee(Room(), Target(), Hero(),
            reference->Get<BotAttackRef>(EntityRefId("mob_simpletank_slam"))->attackDamageRef);
        Play(0.1);
        for (int32_t i = first; i < log->events.Count(); i++)
            if (log->events[i].targetId == IdOf(Hero())) return log->events[i].modifiedDamage;
        return 0;
    }
    float Healing() {
        SetHeroHealth(0.5f);
        const float before = Hero().Get<HealthComponent>().health;
        const EventsEntity heal = Room().events.CreateEntity();
        heal.Add<HealEventComponent>(IdOf(Hero()), 1000.f, HUDVFXType::None, SoundAssetId(), true);
        Step();
        if (heal) heal.Destroy();
        return Hero().Get<HealthComponent>().health - before;
    }
    static GameEntity Skill(int32_t index) {
        for (const GameEntity skill : Room().game.GetGroup<AllOf<SkillComponent, ChargerComponent>>())
            if (index-- == 0) return skill;
        return {};
    }
    float DashCooldown() { return Skill(0).Get<ChargerComponent>().chargeDuration; }
    float DashCharges() { return Skill(0).Get<ChargerComponent>().maxCharges; }
    float SecondSkillCharges() { return Skill(1).Get<ChargerComponent>().maxCharges; }

    // How many of a hundred hits have an effect, for a weapon that fires 300 rounds a minute: others have it as often
    // in a minute.
    float ChanceOf(const std::function<int32_t()>& countNew) {
        int32_t count = 0;
        Target();
        const int32_t first = log->events.Count();
        HoldFire(false);
        PlayUntil([&] {
            Load();
            count += countNew();
            return std::ssize(Hits(first, Target())) >= 300;
        }, 90);
        HoldFire(true);
        const auto& config = *Weapon().Get<WeaponConfigComponent>().weaponConfig;
        return 100.f * count / 300 * config.GetValue(WeaponStats::rateForAbility);
    }
    static int32_t CountFires() { return Room().events.GetGroup<AllOf<EffectOverTimeAddEventComponent>>().Count(); }

    // Guests who were hit since then.
    int32_t CountHit(int32_t first, bool areByWeapon) {
        countsCriticals = true;
        std::set<uint32_t> ids;
        for (const Hit& hit : Hits(first, {}, areByWeapon)) ids.insert(hit.targetId.value);
        return ids.size();
    }
    static float Interval(const std::vector<Hit>& hits) {
        return hits.size() < 2 ? 0 : (hits.back().time - hits.front().time) / (hits.size() - 1);
    }
    // Hits of the last rounds of a magazine.
    std::vector<Hit> EmptyMagazine(int32_t rounds) {
        Target();
        Weapon().Get<WeaponAmmoComponent>().ammo = rounds;
        const int32_t first = log->events.Count();
        HoldFire(false);
        PlayUntil([&] { return Weapon().Get<WeaponAmmoComponent>().ammo == 0; }, 10);
        HoldFire(true);
        Play(0.6);
        return Hits(first, {});
    }
    float HitsPerRound() {
        int32_t rounds = 0;
        const int32_t first = log->events.Count();
        Target();
        HoldFire(false);
        PlayUntil([&] {
            auto& ammo = Weapon().Get<WeaponAmmoComponent>();
            rounds += ammo.clipSize - std::exchange(ammo.ammo, ammo.clipSize);
            return rounds >= 600;
        }, 400);
        HoldFire(true);
        Play(1);
        return float(Hits(first, target).size()) / rounds;
    }
    // Shoots a guest who has little health, and stops. Returns when he has lost it.
    float Slay(float distance = 2.5f) {
        const GameEntity guest = AddGuest({0, 0, distance}, 1);
        HoldFire(false);
        PlayUntil([&] { return Load(), !guest || guest.Get<HealthComponent>().health <= 0; }, 5);
        HoldFire(true);
        const float time = Now();
        Step();
        return time;
    }
    static float Now() { return Room().game.Get<TimeComponent>().time; }
    // How long a buff lasts whose reason came at that time.
    float LengthOfBuff(BuffType type, float start) {
        const auto exists = [&] {
            for (const ModifiersEntity buff : Room().modifiers.GetGroup<AllOf<BuffComponent>>())
                if (buff.Get<BuffComponent>().modifierRef->buffType == type) return true;
            return false;
        };
        PlayUntil(exists, 2);
        PlayUntil([&] { return !exists(); }, 20);
        return Now() - start;
    }
    Numbers RiseBelowHealth() {
        const float before = ShotDamage();
        Give();
        for (float share = 0.95f; share > 0; share -= 0.05f) {
            SetHeroHealth(share - 0.001f);
            Play(0.1);
            if (const float damage = ShotDamage(); damage > before * 1.01f)
                return {100 * share, 100 * (damage / before - 1)};
        }
        return {};
    }
    Numbers Penetrations() {
        Target(2.5f);
        for (int32_t i = 1; i < 8; i++) AddGuest({0, 0, 2.5f + 1.6f * i});
        Play(1);
        Give();
        EmptyMagazine(1);
        return {float(CountHit(0, true) - 1)};
    }
    Numbers Splinters() {
        AddCrowd(8);
        Give();
        const auto whole = EmptyMagazine(1);
        float damage = 0;
        for (const Hit& hit : whole)
            if (hit.targetId != IdOf(target)) damage = hit.damage;
        return {float(CountHit(0, true) - 1), 100 * damage / whole.at(0).damage};
    }
    // Around the target.
    void AddCrowd(int32_t count) {
        Target(6);
        for (int32_t i = 0; i < count; i++) {
            const float angle = 6.28f * (i + 0.5f) / count;
            AddGuest({2 * std::cos(angle), 0, 6 + 2 * std::sin(angle)});
        }
        Play(1); // they can't be hurt before
    }
    template<class Component> Numbers ShareOfKills() {
        constexpr int32_t kills = 100;
        Give();
        const auto group = Room().game.GetGroup<AllOf<Component>>();
        int32_t count = 0;
        for (int32_t i = 0; i < kills; i++) {
            Slay(8);
            count += !group.IsEmpty();
            std::vector<GameEntity> found;
            for (const GameEntity each : group) found.push_back(each);
            for (const GameEntity each : found) each.Set<ToDeleteComponent>(true);
            Step();
        }
        return {100.f * count / kills};
    }
    bool IsHurtByAHit() {
        const float before = Hero().Get<HealthComponent>().health;
        DamageTaken();
        return Hero().Get<HealthComponent>().health < before;
    }
    Numbers HealedByAKill() {
        Give();
        SetHeroHealth(0.5f);
        Slay();
        return {100 * Hero().Get<HealthComponent>().health / Endless - 50};
    }
    Numbers LoadedByAKill(const char* kind = "mob_simpletank") {
        Give();
        const GameEntity guest = AddGuest({0, 0, 3}, 1, kind);
        auto& ammo = Weapon().Get<WeaponAmmoComponent>();
        ammo.ammo = 10;
        const int32_t first = log->events.Count();
        HoldFire(false);
        PlayUntil([&] { return !guest || guest.Has<DeadComponent>(); }, 5);
        HoldFire(true);
        Play(0.2);
        return {100.f * (Weapon().Get<WeaponAmmoComponent>().ammo - 10 + Hits(first, {}).size()) / ClipSize()};
    }
    void Burn(GameEntity guest) {
        Gameplay::CreateEffectOverTimeAddEventEntity(Room().events,
            reference->Get<EffectOverTimeRef>(EntityRefId("effect_burning")), IdOf(Hero()), IdOf(guest),
            EventLife::NextPass);
        Play(0.15);
    }
    float LengthOfFire() {
        HoldFire(true);
        Burn(Target());
        float time = 0.15f;
        PlayUntil([&] { return time += frameTime, !target.Has<EffectOverTimeComponent>(); }, 20);
        return time;
    }
    float DamageToTheBurning() {
        Burn(Target());
        return ShotDamage();
    }
    Numbers LongerFire(bool hurtsMore) {
        const float length = LengthOfFire(), damage = DamageToTheBurning();
        LengthOfFire();
        Give();
        Numbers numbers{LengthOfFire() - length};
        if (hurtsMore) numbers.push_back(100 * (DamageToTheBurning() / damage - 1));
        return numbers;
    }
    static float FarthestOnFire(Vector3 from) {
        float farthest = 0;
        for (const GameEntity bot : Bots())
            if (bot.Has<EffectOverTimeComponent>())
                farthest = std::max(farthest, Distance(Gameplay::GetPosition(bot) - HeroPosition(), from));
        return farthest;
    }
    // Hurts the target with a lightning that jumps once, and returns how many others it reaches.
    int32_t Strike() {
        if (!_hasLightning) {
            _hasLightning = true;
            Gameplay::CreateModifierEntity(Room().modifiers,
                reference->Get<AbilityRef>(EntityRefId("ability_short_circuit"))->levels[0]->modifiers[0], Hero());
        }
        Play(1.2);
        const int32_t first = log->events.Count();
        Shoot(1);
        Play(0.2);
        return Hits(first, {}, false).size();
    }
    float ReachOfLightning() {
        const GameEntity guest = AddGuest({0, 0, 12}, Endless, "mob_rat");
        const Vector3 start = Gameplay::GetPosition(Target());
        float way = 4;
        do Gameplay::GetTransform(guest).position(start + Vector3{0, 0, way += 0.25f});
        while (Strike() > 0);
        guest.Set<ToDeleteComponent>(true);
        return way;
    }
    Numbers ExtraJumps() {
        AddCrowd(8);
        return {float(Strike() - 1)};
    }
    Numbers Stuns() {
        Give();
        EntityId last{};
        const float chance = ChanceOf([&] {
            if (!Target().Has<StunnedComponent>()) return 0;
            return int32_t(std::exchange(last, target.Get<StunnedComponent>().timerEntityId) != last);
        });
        Play(4);
        HoldFire(false);
        PlayUntil([&] { return Load(), target.Has<StunnedComponent>(); }, 60);
        HoldFire(true);
        float time = 0;
        PlayUntil([&] { return time += frameTime, !target.Has<StunnedComponent>(); }, 20);
        return {chance, time};
    }
    void ThrowGrenade() {
        HoldFire(true);
        Tap(Key::MouseRight);
    }
    float WidthOfPuddle() {
        const GameEntity zone = Gameplay::CreateDamageZone(
            Room(), Hero(), reference->Get<DamageZoneRef>(EntityRefId("zone_soap")), HeroPosition());
        return zone.Get<DamageZoneComponent>().radius;
    }
    // The farthest guest whom a shot at another one hurts.
    float WidthOfExplosion() {
        if (!target) {
            Target(10);
            for (float way = 1; way < 6; way += 0.1f) AddGuest({way, 0, 10}, Endless, "mob_rat");
            Play(1);
        }
        const int32_t first = log->events.Count();
        Shoot(1);
        Play(0.2);
        countsCriticals = true;
        float farthest = 0;
        for (const Hit& hit : Hits(first, {}))
            farthest =
                std::max(farthest, Distance(Gameplay::GetPosition(Room().game.Find<EntityIdComponent>(hit.targetId)),
                                       Gameplay::GetPosition(target)));
        return farthest;
    }
    // The hall has neither drops nor a choice of abilities.
    void EnterQuietRoom() {
        Enter("room=1,scenario=scenario_quiet");
        SkipLevelUps();
        fireHold = {};
    }
    // The weight of a kill for the counters that the room's drops go by.
    float Drops() {
        const auto& changers = Match().Get<DropTriggerWeightChangersComponent>().changers;
        float least = Endless;
        for (const Ref<DropCounterRef> counter : reference->GetAll<DropCounterRef>())
            if (counter->triggersPreset->id.id == "triggers_kills") {
                const Decimal* change = changers.Find(counter->tag);
                least = std::min(least, 1 + (change ? change->ToFloat() : 0));
            }
        return least;
    }
    // In the air, in all frames.
    float CountFlames() {
        HoldFire(true);
        Skill(1).Get<ChargerComponent>().currentCharges = 1;
        Tap(Key::MouseRight);
        int32_t count = 0;
        for (float time = 0; time < 6; time += float(frameTime)) {
            Step();
            count += Room().game.GetGroup<AllOf<FlameBallComponent>>().Count();
        }
        return count;
    }
    bool HasEffect(GameEntity guest, const char* id) {
        if (guest.Has<EffectOverTimeComponent>())
            for (const EffectOverTime& effect : guest.Get<EffectOverTimeComponent>().effects)
                if (effect.effectOverTimeRef->id.id == id) return true;
        return false;
    }
    // In a room where some lie.
    Numbers Weapons(const char* mutator, const std::function<bool(const WeaponRef& weapon)>& fits) {
        Enter(Format("room=2,scenario=scenario_quiet,mutator={0}", mutator));
        Play(0.5);
        const GameGroup drops = Room().game.GetGroup<AllOf<WeaponDropComponent>>();
        bool allFit = !drops.IsEmpty();
        for (const GameEntity drop : drops) allFit &= fits(*Gameplay::GetDroppedWeaponData(drop).weaponRef());
        return {float(allFit)};
    }
    float LifeOfADrop() {
        const EventsEntity event = Room().events.CreateEntity();
        event.Add<DropItemEventComponent>(
            IdOf(Hero()), reference->Get<DropItemRef>(EntityRefId("drop_ammo_light")), 1, Vector3{0, 1, 15}, Vector3());
        Step();
        event.Destroy();
        const GameGroup drops = Room().game.GetGroup<AllOf<DropTimerComponent>>();
        return drops.IsEmpty() ? 0 : (*drops.begin()).Get<DropTimerComponent>().timeLeft;
    }
    // Of the second skill.
    float LengthOfSkill() {
        HoldFire(true);
        Skill(1).Get<ChargerComponent>().currentCharges = 1;
        Tap(Key::MouseRight);
        float time = 0;
        PlayUntil([&] { return time += float(frameTime), !Skill(1).Get<SkillComponent>().isHandling; }, 30);
        return time;
    }
    Numbers LoadedByADash() {
        HoldFire(true);
        Give();
        Weapon().Get<WeaponAmmoComponent>().ammo = 1;
        input.KeyDown(Letter('W'));
        Tap(Key::Space);
        Play(0.5);
        input.KeyUp(Letter('W'));
        return {float(Weapon().Get<WeaponAmmoComponent>().ammo == ClipSize())};
    }
    float Spread() {
        const auto& spread = Weapon().Get<WeaponSpreadComponent>();
        return spread.currentSpread * spread.buffMultiplier;
    }
    // How far the view rises.
    float Recoil() {
        auto& multiplier = Match().Get<MiscParamsComponent>().recoilMultiplier;
        multiplier += 1;
        float highest = 0;
        Target();
        Play(2);
        HoldFire(false);
        for (int32_t i = 0; i < 12; i++) {
            Load();
            Step();
            highest = std::max(highest, std::abs(Hero().Get<WeaponRecoilComponent>().currentRecoilAngle));
        }
        HoldFire(true);
        Play(2);
        multiplier -= 1;
        return highest;
    }

    std::shared_ptr<Kvd::DamageLogRecorder::DamageEventLog> log;
    GameEntity target, fireHold;
    bool countsCriticals = false;

private:
    static Ref<ModifierRef> NoCriticals() {
        static ModifierRef record;
        record.triggerEffectType = TriggerEffectType::Permanent;
        record.buffType = BuffType::WeaponCritChange;
        record.buffParam1 = -100;
        return &record;
    }

    const Promise* _promise = nullptr;
    bool _hasLightning = false;
};

using T = EffectTextsTest;

bool AreNear(const Numbers& measured, const Numbers& expected, float tolerance) {
    return std::ranges::equal(measured, expected,
        [&](float one, float other) { return std::abs(one - other) <= std::abs(other) * tolerance; });
}

const Effect Effects[] = {
    {"Attack +#%", [](T& t) { return t.Rise(&T::ShotDamage); }},
    {"Damage +#%.", [](T& t) { return t.Rise(&T::ShotDamage); }},
    {"Damage +#%. You learn fast.", [](T& t) { return t.Rise(&T::ShotDamage); }},
    {"Everybody: attack +#%", [](T& t) { return t.Rise(&T::ShotDamage); }},
    {"Your damage: #%.", [](T& t) { return t.Rise(&T::ShotDamage); }},
    {"Shells do #% more damage.", [](T& t) { return t.Rise(&T::ShotDamage); }, "shotgun"},
    {"Fires #% faster", [](T& t) { return t.Rise(&T::RateOfFire); }},
    {"Fires #% faster.", [](T& t) { return t.Rise(&T::RateOfFire); }},
    {"Critical hits #% more often", [](T& t) { return t.Gain(&T::CriticalShare); }, "carousel", "survivor", 0.4f},
    {"Critical hits #% more often.", [](T& t) { return t.Gain(&T::CriticalShare); }, "carousel", "survivor", 0.4f},
    {"The extra damage of critical hits grows by #%.", [](T& t) { return t.Rise(&T::CriticalBonus); }, "bellringer"},
    {"Moves #% faster", [](T& t) { return t.Rise(&T::WalkingSpeed); }},
    {"Moves #% faster.", [](T& t) { return t.Rise(&T::WalkingSpeed); }},
    {"Health +#%", [](T& t) { return t.Rise(&T::MaxHealth); }},
    {"Health +#%.", [](T& t) { return t.Rise(&T::MaxHealth); }},
    {"Everybody: health +#%", [](T& t) { return t.Rise(&T::MaxHealth); }},
    {"Your health: #%.", [](T& t) { return t.Rise(&T::MaxHealth); }},
    {"Health +#", [](T& t) { return t.Gain(&T::MaxHealth); }},
    {"Damage received #%", [](T& t) { return t.Rise(&T::DamageTaken); }},
    {"You take #% less damage.", [](T& t) { return t.Fall(&T::DamageTaken); }},
    {"Healing +#%", [](T& t) { return t.Rise(&T::Healing); }},
    {"Coffee heals #% more.", [](T& t) { return t.Rise(&T::Healing); }},
    {"Magazines hold #% more", [](T& t) { return t.Rise(&T::ClipSize); }, "carousel"},
    {"Magazines hold #% more.", [](T& t) { return t.Rise(&T::ClipSize); }, "carousel"},
    {"The magazine holds #% more.", [](T& t) { return t.Rise(&T::ClipSize); }, "carousel"},
    {"Ammunition +#%", [](T& t) { return t.Rise(&T::GreatestStock); }},
    {"Dash cooldown #%.", [](T& t) { return t.Rise(&T::DashCooldown); }},
    {"Cooldown of all skills #%.", [](T& t) { return t.Rise(&T::DashCooldown); }},
    {"Charges of the dash: +#.", [](T& t) { return t.Gain(&T::DashCharges); }},
    {"#% chance to set a guest on fire.",
        [](T& t) {
    t.Give();
    return Numbers{t.ChanceOf(T::CountFires)};
}, "valets", "survivor", 0.2f},
    {"#% chance to fire a second shot for free.",
        [](T& t) {
    t.Give();
    return Numbers{100 * (t.HitsPerRound() - 1)};
}, "mac10", "survivor", 0.25f},
    {"#% chance to fire a second bottle for free.",
        [](T& t) {
    t.Give();
    return Numbers{100 * (t.HitsPerRound() - 1)};
}, "sommelier", "survivor", 0.25f},
    {"Two more shots fan out, each with #% of the damage.",
        [](T& t) {
    const GameEntity beside = t.AddGuest({1.47f, 0, 12}, T::Endless, "boss_cold_store");
    t.Target(12);
    const float whole = t.ShotDamage();
    t.Give();
    return Numbers{100 * t.Shoot(1, beside).at(0).damage / whole};
}, "nightwatch"},
    {"Missed shots ricochet into a guest for #% damage.",
        [](T& t) {
    Gameplay::GetTransform(T::Hero()).position({0, 0.1f, 10}); // so that a shot reaches the wall and has some way left
    t.target = t.AddGuest({0, 0, 12}, T::Endless, "mob_joe");
    const GameEntity beside = t.AddGuest({4, 0, 13});
    t.Play(1);
    const float whole = t.ShotDamage();
    t.Give();
    return Numbers{100 * t.Shoot(1, beside).at(0).damage / whole};
}},
    {"Bullets splinter into # more, each with #% of the damage.", [](T& t) { return t.Splinters(); }},
    {"Icicles splinter into # more, for #% damage.", [](T& t) { return t.Splinters(); }},
    {"#% chance that a hit explodes for #% damage.",
        [](T& t) {
    const float whole = t.ShotDamage();
    t.Give();
    auto hits = t.Shoot(600);
    std::erase_if(hits, [&](const T::Hit& hit) { return hit.damage > whole * 0.99f; });
    return Numbers{100.f * hits.size() / (600 - hits.size()), 100 * hits.at(0).damage / whole};
}, "mac10", "survivor", 0.25f},
    {"Hits finish off a guest with less than #% health.",
        [](T& t) {
    t.Give();
    for (float share = 0.5f; share > 0; share -= 0.01f) {
        T::SetHealth(t.Target(), share);
        t.Shoot(1);
        t.Play(0.1);
        if (!t.target || t.target.Has<DeadComponent>()) return Numbers{share * 100};
    }
    return Numbers{0};
}, "carousel"},
    {"Up to #% more damage to guests nearby.", [](T& t) { return t.Target(2.5f), t.Rise(&T::ShotDamage); }},
    {"Up to #% more damage to distant guests.", [](T& t) { return t.Target(25), t.Rise(&T::ShotDamage); },
        "nightwatch"},
    {"#% more damage for each other guest near the one you hit.",
        [](T& t) {
    t.AddGuest({2, 0, 5});
    t.AddGuest({-2, 0, 5});
    return Numbers{t.Rise(&T::ShotDamage)[0] / 2};
}},
    {"#% more damage to guests at full health.", [](T& t) { return t.Rise(&T::ShotDamage); }},
    {"The last # rounds of a magazine do #% more damage.",
        [](T& t) {
    t.Give();
    const auto hits = t.EmptyMagazine(10);
    const float whole = hits.at(0).damage;
    const int32_t stronger = std::ranges::count_if(hits, [&](const T::Hit& hit) { return hit.damage > whole * 1.01f; });
    return Numbers{float(stronger), 100 * (hits.back().damage / whole - 1)};
}},
    {"While you stand still, fire #% faster.", [](T& t) { return t.Rise(&T::RateOfFire); }},
    {"After a kill, fire #% faster for # s.",
        [](T& t) {
    const float before = t.RateOfFire();
    t.Give();
    t.Slay();
    const float rate = t.RoundsIn(2.4f) / 2.4f;
    t.Play(5);
    const float kill = t.Slay();
    return Numbers{100 * (rate / before - 1), t.LengthOfBuff(BuffType::WeaponSpeed, kill)};
}, "mac10", "survivor", 0.12f},
    {"After you begin to reload, fire #% faster for # s.",
        [](T& t) {
    const float before = t.RateOfFire();
    t.Give();
    t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
    const float start = T::Now();
    t.Tap(Letter('R'));
    const float length = t.LengthOfBuff(BuffType::WeaponSpeed, start);
    t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
    t.Tap(Letter('R'));
    t.Play(1.8);
    return Numbers{100 * (t.RoundsIn(1.6f) / 1.6f / before - 1), length};
}, "valets", "survivor", 0.12f},
    {"Below #% health, do #% more damage.", [](T& t) { return t.RiseBelowHealth(); }},
    {"Below #% health: damage +#%.", [](T& t) { return t.RiseBelowHealth(); }},
    {"Every # s, hits bring chandeliers down on heads for #% damage.",
        [](T& t) {
    t.countsCriticals = true;
    t.target = t.AddGuest({0, 0, 4}, T::Endless, "mob_joe");
    t.Play(1);
    const float whole = t.ShotDamage();
    t.Give();
    Numbers times, shares;
    for (const T::Hit& hit : t.Shoot(20))
        if (const float share = 100 * hit.damage / whole; std::abs(share - 100) > 1) {
            times.push_back(hit.time);
            shares.push_back(share);
        }
    return times.size() < 2 ? Numbers{} : Numbers{times[1] - times[0], shares[0]};
}, "nightwatch", "survivor", 0.2f},
    {"Every # s a grenade falls on a guest ahead.",
        [](T& t) {
    t.HoldFire(true);
    t.Target(8);
    t.Give();
    t.Play(35);
    return Numbers{t.Interval(t.Hits(0, t.target, false))};
}},
    {"#% chance that a guest you kill leaves a grenade.", [](T& t) { return t.ShareOfKills<ProjectileComponent>(); },
        "carousel", "survivor", 0.4f},
    {"#% chance that a kill opens a whirl that pulls guests in.",
        [](T& t) { return t.ShareOfKills<SingularityPointComponent>(); }, "carousel", "survivor", 0.4f},
    {"Every # kills earn a tray that blocks one hit; you carry #.",
        [](T& t) {
    t.Give();
    int32_t kills = 0, carried = 0;
    while (kills < 30 && (t.Slay(), kills++, t.IsHurtByAHit())) {
    }
    for (int32_t i = 0; i < 5 * kills; i++) t.Slay();
    while (carried < 10 && !t.IsHurtByAHit()) carried++;
    return Numbers{float(kills), float(carried)};
}},
    {"Whoever hurts you is hurt in return.",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    t.DamageTaken();
    return Numbers{float(!t.Hits(0, t.target, false).empty())};
}},
    {"Each kill restores #% of your health.", [](T& t) { return t.HealedByAKill(); }},
    {"A kill heals #% of your health", [](T& t) { return t.HealedByAKill(); }},
    {"Restores #% of your health every # s.",
        [](T& t) {
    t.Give();
    T::SetHeroHealth(0.5f);
    Numbers times, shares;
    float last = T::Hero().Get<HealthComponent>().health;
    for (float time = 0; time < 13; time += 0.05f) {
        t.Step();
        if (const float health = T::Hero().Get<HealthComponent>().health; health > last) {
            times.push_back(time);
            shares.push_back(100 * (health - std::exchange(last, health)) / T::Endless);
        }
    }
    return times.size() < 2 ? Numbers{} : Numbers{shares[0], times[1] - times[0]};
}},
    {"Heals #% of your health.",
        [](T& t) {
    T::SetHeroHealth(0.3f);
    t.Give();
    return Numbers{100 * T::Hero().Get<HealthComponent>().health / T::Endless - 30};
}},
    {"Once in a run you get up again with #% health, and stun the guests nearby.",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    t.Target(3);
    T::SetHeroHealth(1e-5f);
    t.DamageTaken();
    EXPECT_TRUE(t.target.Has<StunnedComponent>());
    return Numbers{100 * T::Hero().Get<HealthComponent>().health / T::Endless};
}},
    {"After a hit nothing hurts you for # s, every # s.",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    Numbers ends; // of the times in which nothing hurts
    for (float time = 0, safe = 0; time < 32 && ends.size() < 4; time += 0.1f) {
        if (!t.IsHurtByAHit())
            safe += 0.1f;
        else if (safe > 0) {
            ends.push_back(time);
            ends.push_back(std::exchange(safe, 0));
        }
    }
    return ends.size() < 4 ? Numbers{} : Numbers{ends[1], ends[2] - ends[0]};
}, "mac10", "survivor", 0.15f},
    {"A guest you kill sets those within # m on fire.",
        [](T& t) {
    for (float way = 1; way < 8; way += 0.5f) t.AddGuest({way, 0, 3}, T::Endless, "mob_rat");
    t.Give();
    t.Slay(3);
    return Numbers{t.FarthestOnFire({0, 0, 3})};
}, "mac10", "survivor", 0.2f},
    {"Guests within # m of you catch fire.",
        [](T& t) {
    t.HoldFire(true);
    for (float way = 1; way < 8; way += 0.5f) t.AddGuest({way, 0, 0}, T::Endless, "mob_rat");
    t.Give();
    t.Play(1.5);
    return Numbers{t.FarthestOnFire({})};
}, "mac10", "survivor", 0.2f},
    {"Guests burn # s longer, and take #% more damage meanwhile.", [](T& t) { return t.LongerFire(true); }},
    {"Guests burn # s longer.", [](T& t) { return t.LongerFire(false); }},
    {"#% more damage to burning guests.", [](T& t) { return t.Rise(&T::DamageToTheBurning); }},
    {"Hits to the head splash acid on a guest, at most every # s.",
        [](T& t) {
    t.target = t.AddGuest({0, 0, 4}, T::Endless, "mob_joe");
    t.Give();
    t.HoldFire(false);
    Numbers times;
    for (float time = 0; time < 12; time += 0.05f) {
        t.Load();
        t.Step();
        if (T::CountFires() > 0) times.push_back(time);
    }
    return times.size() < 3 ? Numbers{} : Numbers{(times.back() - times.front()) / (times.size() - 1)};
}, "mac10", "survivor", 0.35f},
    {"Lightning jumps # m further. Extra jumps: #.",
        [](T& t) {
    Numbers numbers = t.Gain(&T::ReachOfLightning);
    numbers.push_back(t.ExtraJumps()[0]);
    return numbers;
}, "mac10", "survivor", 0.2f},
    {"Extra jumps of lightning: #.", [](T& t) { return t.Give(), t.ExtraJumps(); }},
    {"Reloading sends lightning through # guests nearby.",
        [](T& t) {
    t.HoldFire(true);
    t.AddCrowd(8);
    t.Give();
    t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
    t.Tap(Letter('R'));
    t.Play(0.3);
    return Numbers{float(t.CountHit(0, false))};
}},
    {"A hit jumps on to other guests: up to #.",
        [](T& t) {
    t.AddCrowd(8);
    t.Give();
    t.Shoot(1);
    t.Play(0.3);
    return Numbers{float(t.CountHit(0, false))};
}},
    {"Shots go through # more guest.", [](T& t) { return t.Penetrations(); }},
    {"Shots go through # more guests.", [](T& t) { return t.Penetrations(); }},
    {"#% chance to stun a guest for # s.", [](T& t) { return t.Stuns(); }, "valets", "survivor", 0.2f},
    {"#% chance to freeze a guest for # s.", [](T& t) { return t.Stuns(); }, "valets", "survivor", 0.2f},
    {"#% chance to slow a guest by #%.",
        [](T& t) {
    t.Give();
    float slower = 0;
    const float chance = t.ChanceOf([&] {
        if (!t.Target().Has<SlowdownComponent>()) return 0;
        slower = 100 * (1 - t.target.Get<SlowdownComponent>().slowdownCoef);
        t.target.Remove<SlowdownComponent>();
        return 1;
    });
    return Numbers{chance, slower};
}, "valets", "survivor", 0.2f},
    {"Each kill loads #% of the magazine.", [](T& t) { return t.LoadedByAKill(); }, "carousel"},
    {"Each kill puts #% back into the magazine.", [](T& t) { return t.LoadedByAKill(); }, "carousel"},
    {"A headshot that kills loads the magazine.",
        [](T& t) {
    t.LoadedByAKill("mob_joe");
    return Numbers{t.Weapon().Get<WeaponAmmoComponent>().ammo / t.ClipSize()};
}, "carousel"},
    {"Spread and recoil are #% lower.",
        [](T& t) {
    const float recoil = t.Recoil(), spread = t.Spread();
    t.Give();
    EXPECT_NEAR(t.Recoil() / recoil, t.Spread() / spread, 0.1f);
    return Numbers{100 * (1 - t.Spread() / spread)};
}},
    {"Recoil is #% lower, and spread #%.",
        [](T& t) {
    const float recoil = t.Recoil(), spread = t.Spread();
    t.Give();
    return Numbers{100 * (1 - t.Recoil() / recoil), 100 * (1 - t.Spread() / spread)};
}, "concierge", "survivor", 0.35f},
    {"Every #th shot is critical.",
        [](T& t) {
    t.Give();
    Numbers places;
    const auto hits = t.Shoot(40);
    for (size_t i = 0; i < hits.size(); i++)
        if (hits[i].criticalBonus > 0) places.push_back(i);
    float way = 0; // some shots in between are critical by themselves
    for (size_t i = 1; i < places.size(); i++) way = std::max(way, places[i] - places[i - 1]);
    return Numbers{way};
}},
    {"Charges #% faster.", [](T& t) { return t.Rise(&T::RateOfFire); }, "operator", "survivor", 0.3f},
    {"Health and attack +#%",
        [](T& t) {
    const float health = t.MaxHealth(), damage = t.ShotDamage();
    t.Give();
    EXPECT_NEAR(t.ShotDamage() / damage, t.MaxHealth() / health, 0.001f);
    return Numbers{100 * (t.MaxHealth() / health - 1)};
}},
    {"One more dash in a row", [](T& t) { return t.Gain(&T::DashCharges); }},
    {"One more grenade.", [](T& t) { return t.Gain(&T::SecondSkillCharges); }},
    {"Dash through guests, hurting and stunning them for # s.",
        [](T& t) {
    t.HoldFire(true);
    const GameEntity guest = t.AddGuest({0, 0, 2.5f}, T::Endless, "mob_joe");
    t.Play(1.5);
    t.Give();
    t.input.KeyDown(Letter('W'));
    t.Tap(Key::Space);
    EXPECT_TRUE(t.PlayUntil([&] { return guest.Has<StunnedComponent>(); }, 1));
    t.input.KeyUp(Letter('W'));
    float time = 0;
    t.PlayUntil([&] { return time += float(t.frameTime), !guest.Has<StunnedComponent>(); }, 10);
    EXPECT_FALSE(t.Hits(0, guest, false).empty());
    EXPECT_GT(T::HeroPosition().z, Gameplay::GetPosition(guest).z);
    return Numbers{time};
}, "mac10", "survivor", 0.25f},
    {"Your dash leaves fire behind.",
        [](T& t) {
    t.Give();
    t.input.KeyDown(Letter('W'));
    t.Tap(Key::Space);
    t.Play(0.5);
    t.input.KeyUp(Letter('W'));
    return Numbers{float(T::Room().game.GetGroup<AllOf<DamageZoneComponent>>().Count() > 0)};
}},
    {"Dashing reloads all your weapons.", [](T& t) { return t.LoadedByADash(); }},
    {"For # s after a dash, reloading takes no time",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    t.Tap(Key::Space);
    Numbers length{0};
    for (; length[0] < 20; length[0] += 1) {
        t.Play(0.9);
        t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
        t.Tap(Letter('R'));
        if (t.Weapon().Get<WeaponAmmoComponent>().ammo == 1) break;
    }
    return length;
}},
    {"The steam iron lasts # s longer", [](T& t) { return t.Gain(&T::LengthOfSkill); }, "mac10", "cook", 0.1f},
    {"Stay unseen # s longer, and stun the guests nearby when you return.",
        [](T& t) {
    t.HoldFire(true);
    t.AddGuest({1, 0, 3}, T::Endless, "mob_joe");
    const Numbers longer = t.Gain(&T::LengthOfSkill);
    EXPECT_TRUE(t.PlayUntil([&] { return !T::Room().game.GetGroup<AllOf<StunnedComponent>>().IsEmpty(); }, 1));
    return longer;
}, "mac10", "detective", 0.1f},
    {"For # s after he is seen again, he does #% more damage.",
        [](T& t) {
    const float before = t.ShotDamage();
    t.Give();
    t.LengthOfSkill();
    const float start = T::Now(), after = t.ShotDamage();
    return Numbers{t.LengthOfBuff(BuffType::DamageDealtChange, start), 100 * (after / before - 1)};
}, "mac10", "detective", 0.15f},
    {"Fire your sidearm while unseen, for #% more damage.",
        [](T& t) {
    const float before = t.ShotDamage();
    t.Give();
    t.Tap(Key::MouseRight);
    t.Play(1.5);
    EXPECT_TRUE(T::Hero().Has<InvisibleComponent>());
    const float unseen = t.ShotDamage();
    EXPECT_TRUE(T::Hero().Has<InvisibleComponent>());
    return Numbers{100 * (unseen / before - 1)};
}, "mauser", "detective"},
    {"A kill with the blade returns its charge.",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    t.AddGuest({0, 0, 2}, 1, "mob_joe");
    t.Play(1);
    t.Tap(Key::MouseRight);
    t.Play(1);
    const auto& charger = t.Skill(1).Get<ChargerComponent>();
    return Numbers{float(charger.currentCharges == charger.maxCharges)};
}, "mac10", "secretary"},
    {"The blade strikes again, for #% damage.",
        [](T& t) {
    t.HoldFire(true);
    t.target = t.AddGuest({0, 0, 2}, T::Endless, "mob_thething");
    t.Play(1);
    t.Give();
    t.Tap(Key::MouseRight);
    t.Play(3);
    t.countsCriticals = true;
    const auto hits = t.Hits(0, t.target, false);
    return hits.size() < 2 ? Numbers{} : Numbers{100 * hits[1].damage / hits[0].damage};
}, "mac10", "secretary"},
    {"Each strike sends a cutting wave ahead.",
        [](T& t) {
    t.HoldFire(true);
    const GameEntity far = t.AddGuest({0, 0, 9}, T::Endless, "mob_thething");
    t.Play(1);
    t.Give();
    t.Tap(Key::MouseRight);
    t.Play(2);
    t.countsCriticals = true;
    return Numbers{float(!t.Hits(0, far, false).empty())};
}, "mac10", "secretary"},
    {"The blade passes shields, and does #% more damage to a lone guest.",
        [](T& t) {
    const auto strike = [&] {
        t.Play(2);
        const int32_t first = t.log->events.Count();
        t.Tap(Key::MouseRight);
        t.Play(1);
        t.countsCriticals = true;
        return t.Hits(first, t.target, false).at(0).damage;
    };
    t.HoldFire(true);
    t.target = t.AddGuest({0, 0, 2}, T::Endless, "mob_thething");
    const float before = strike();
    t.Give();
    return Numbers{100 * (strike() / before - 1)};
}, "mac10", "secretary"},
    {"Flames reach # m further.",
        [](T& t) {
    const auto reach = [&] {
        float farthest = 0;
        t.Tap(Key::MouseRight);
        t.PlayUntil([&] {
            for (const GameEntity flame : T::Room().game.GetGroup<AllOf<FlameBallComponent>>())
                farthest = std::max(farthest, flame.Get<FlameBallComponent>().distanceTravelled);
            return false;
        }, 6);
        return farthest;
    };
    const float before = reach();
    T::Skill(1).Get<ChargerComponent>().currentCharges = 1;
    t.Give();
    return Numbers{reach() - before};
}, "mac10", "cook", 0.2f},
    {"The floor catches fire where your flames land, every # s.",
        [](T& t) {
    t.Give();
    t.input.MouseMoveBy({0, -350});
    t.Play(0.2);
    t.Tap(Key::MouseRight);
    Numbers times;
    int32_t last = 0;
    for (float time = 0; time < 5; time += 0.05f) {
        t.Step();
        const int32_t count = T::Room().game.GetGroup<AllOf<DamageZoneComponent>>().Count();
        if (count > std::exchange(last, count)) times.push_back(time);
    }
    return times.size() < 2 ? Numbers{} : Numbers{times[1] - times[0]};
}, "mac10", "cook", 0.35f},
    {"#% more damage to elemental shields.",
        [](T& t) {
    const Ref<ElementalDamageTagRef> tag = t.reference->Get<ElementalDamageTagRef>(EntityRefId("damage_tag_lightning"));
    const Ref<ElementalShieldRef> shield = t.reference->Get<ElementalShieldRef>(EntityRefId("shield_fire"));
    const auto damage = [&] {
        t.target.Replace<ElementalShieldComponent>(T::Endless, T::Endless, 0.f, shield, tag);
        t.Shoot(1);
        return T::Endless - t.target.Get<ElementalShieldComponent>().hp;
    };
    t.Target();
    const float before = damage();
    t.Give();
    return Numbers{100 * (damage() / before - 1)};
}, "bellringer"},
    {"#% of guests come back, unless a headshot ends their stay.",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    int32_t count = 0;
    for (int32_t i = 0; i < 100; i++) {
        const GameEntity guest = t.AddGuest({0, 0, 6}, 1, "mob_joe");
        t.Play(0.1);
        T::Kill(guest);
        t.Play(0.3);
        for (const GameEntity bot : T::Bots()) {
            count += bot.Has<ResurrectedBotComponent>();
            bot.Set<ToDeleteComponent>(true);
        }
        t.Step();
    }
    return Numbers{float(count)};
}, "mac10", "survivor", 0.3f},
    {"Guests are smaller, and their health is hidden.",
        [](T& t) {
    t.Give();
    return Numbers{float(T::Match().Get<MiscParamsComponent>().botSizeScale < 1)};
}},
    {"Guests burst when they fall, unless a headshot fells them.",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    const GameEntity guest = t.AddGuest({0, 0, 1.5f}, 100, "mob_joe");
    t.Play(0.2);
    T::Kill(guest);
    t.Play(2);
    return Numbers{float(T::Hero().Get<HealthComponent>().health < T::Endless)};
}},
    {"Every guest spits now and then.",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    t.Spawn("mob_joe");
    return Numbers{float(t.PlayUntil([] { return !T::Room().game.GetGroup<AllOf<MissileComponent>>().IsEmpty(); }, 9))};
}},
    {"Guests drop things #% more often.", [](T& t) { return t.Rise(&T::Drops); }},
    {"Ammunition that finds no room turns into brass.",
        [](T& t) {
    t.Give();
    const auto before = t.Run().bonusCurrency;
    const Ref<AmmoRef> ammo = T::Hero().Get<AmmoStatesComponent>().ammoStates[1].ammoRef;
    T::Room().events.CreateEntity().Add<GetExtraAmmoEventComponent>(ammo->maxAmount, ammo);
    t.Step();
    return Numbers{float(t.Run().bonusCurrency > before)};
}},
    {"Choose two more abilities at once.",
        [](T& t) {
    t.EnterQuietRoom();
    t.Give();
    t.AddScriptedPlayer().entersExit = false;
    t.PlayUntil([] { return false; }, 10);
    int32_t count = 0;
    for (const Ref<AbilityLevelRef> level : t.Run().ChosenAbilitiesLevels()) count += level->order;
    return Numbers{float(count == 2 && !t.Run().modifiersUsage.IsEmpty())};
}},
    {"Each bolt bursts into # more, for #% damage.",
        [](T& t) {
    t.Give();
    t.Target();
    int32_t most = 0;
    float share = 0;
    t.HoldFire(false);
    for (float time = 0; time < 1.5f; time += 0.05f) {
        t.Step();
        int32_t count = 0;
        for (const GameEntity bolt : T::Room().game.GetGroup<AllOf<MissileComponent, WeaponShotDataComponent>>())
            if (const auto& shot = *bolt.Get<WeaponShotDataComponent>().weaponShotData; shot.isSecondaryShot) {
                count++;
                share = shot.baseDamageCoef;
            }
        most = std::max(most, count);
    }
    return Numbers{float(most), 100 * share};
}, "operator"},
    {"Every # m you drop a bar of soap that explodes; at most #.",
        [](T& t) {
    Gameplay::GetTransform(T::Hero()).position({0, 0.1f, 0});
    t.Play(0.1);
    t.Give();
    const GameGroup mines = T::Room().game.GetGroup<AllOf<MineComponent>>();
    float first = -1, way = 0;
    for (float walked = 0; walked < 140; walked += 0.25f) {
        // To and fro through the hall.
        const float z = std::fmod(walked, 40.0f);
        Gameplay::GetTransform(T::Hero()).position({0, 0.1f, z < 20 ? z : 40 - z});
        t.Step();
        if (mines.Count() == 1 && first < 0) first = walked;
        if (mines.Count() == 2 && way == 0) way = walked - first;
    }
    t.Play(0.1);
    return Numbers{way, float(mines.Count())};
}, "mac10", "survivor", 0.1f},
    {"Exploding soap leaves # smaller bars.",
        [](T& t) {
    t.HoldFire(true);
    Gameplay::AddAbilityLevel(T::Room(), t.reference->Get<AbilityRef>(EntityRefId("ability_wet_floor"))->levels[0]);
    t.Give();
    const GameGroup mines = T::Room().game.GetGroup<AllOf<MineComponent>>();
    EXPECT_EQ(mines.Count(), 1);
    t.AddGuest({0.5f, 0, 0.5f});
    t.PlayUntil([&] { return mines.IsEmpty(); }, 3);
    t.PlayUntil([&] { return !mines.IsEmpty(); }, 1);
    return Numbers{float(mines.Count())};
}},
    {"Explosions and puddles are #% wider.",
        [](T& t) {
    const float puddle = t.WidthOfPuddle(), explosion = t.WidthOfExplosion();
    t.Give();
    EXPECT_NEAR(t.WidthOfExplosion() / explosion, t.WidthOfPuddle() / puddle, 0.15f);
    return Numbers{100 * (t.WidthOfPuddle() / puddle - 1)};
}, "sommelier"},
    {"Explosions are #% wider.", [](T& t) { return t.Rise(&T::WidthOfExplosion); }, "sommelier", "survivor", 0.2f},
    {"Grenades burst into # more, each with #% of the damage.",
        [](T& t) {
    t.Give();
    t.ThrowGrenade();
    int32_t count = 0;
    float share = 0;
    t.PlayUntil([&] {
        count = 0;
        for (const GameEntity grenade : T::Room().game.GetGroup<AllOf<ProjectileComponent>>())
            if (const auto& data = *grenade.Get<ProjectileComponent>().projectileData; data.isSecondary) {
                count++;
                share = data.damageCoef.value_or(1);
            }
        return count > 0;
    }, 8);
    return Numbers{float(count), 100 * share};
}},
    {"Your grenades set the floor on fire, and stun.",
        [](T& t) {
    t.HoldFire(true);
    const GameEntity guest = t.AddGuest({0, 0, 6}, T::Endless, "mob_joe");
    t.Give();
    t.ThrowGrenade();
    const bool stuns = t.PlayUntil([&] { return guest.Has<StunnedComponent>(); }, 6);
    return Numbers{float(
        stuns && t.PlayUntil([] { return !T::Room().game.GetGroup<AllOf<DamageZoneComponent>>().IsEmpty(); }, 1))};
}},
    {"Grenades pull in the guests within # m before they explode.",
        [](T& t) {
    t.HoldFire(true);
    t.Give();
    t.ThrowGrenade();
    const GameGroup whirls = T::Room().game.GetGroup<AllOf<SingularityPointComponent>>();
    t.PlayUntil([&] { return !whirls.IsEmpty(); }, 6);
    if (whirls.IsEmpty()) return Numbers{};
    const Vector3 center = (*whirls.begin()).Get<SingularityPointComponent>().position;
    std::vector<std::pair<GameEntity, float>> guests;
    for (float way = 2; way < 9; way += 0.5f) {
        const GameEntity guest = t.AddGuest(center - T::HeroPosition() + Vector3{0, 0, way}, T::Endless, "mob_rat");
        guests.emplace_back(guest, Distance(Gameplay::GetPosition(guest), center));
    }
    t.Play(0.6);
    float farthest = 0;
    for (const auto& [guest, before] : guests)
        if (Distance(Gameplay::GetPosition(guest), center) < before - 0.2f) farthest = std::max(farthest, before);
    return Numbers{farthest};
}, "mac10", "survivor", 0.2f},
    {"When a guest comes within # m, all around are stunned for # s, every # s.", [](T& t) {
        t.HoldFire(true);
        const GameEntity guest = t.AddGuest({0, 0, 8}, T::Endless, "mob_joe");
        t.Play(1);
        t.Give();
        const auto isStunned = [&] { return guest.Has<StunnedComponent>(); };
        float way = 8;
        for (; way > 1 && !isStunned(); way -= 0.1f) {
            Gameplay::GetTransform(guest).position(T::HeroPosition() + Vector3{0, 0, way});
            t.Step();
        }
        const float start = T::Now();
        t.PlayUntil([&] { return !isStunned(); }, 5);
        const float length = T::Now() - start;
        t.PlayUntil(isStunned, 20);
        return Numbers{way, length, T::Now() - start};
    }, "mac10", "survivor", 0.15f},
    {"While you reload, you take #% less damage.", [](T& t) {
        const float before = t.DamageTaken();
        t.HoldFire(true);
        t.Give();
        EXPECT_EQ(t.DamageTaken(), before);
        t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
        t.Tap(Letter('R'));
        t.Play(0.3);
        return Numbers{100 * (1 - t.DamageTaken() / before)};
    }},
    {"While there are # guests or more, your shots cost nothing.", [](T& t) {
        t.Target();
        t.Give();
        auto& ammo = t.Weapon().Get<WeaponAmmoComponent>();
        for (float count = 1; count < 15; count++) {
            t.HoldFire(false);
            ammo.ammo = 20;
            t.Play(0.5);
            t.HoldFire(true);
            if (ammo.ammo == 20) return Numbers{count};
            t.AddGuest({3, 0, 8});
        }
        return Numbers{};
    }},
    {"While a skill recharges, you move #% faster.", [](T& t) {
        const float before = t.WalkingSpeed();
        t.Give();
        EXPECT_NEAR(t.WalkingSpeed(), before, 0.05f);
        t.Tap(Key::MouseRight);
        t.Play(1.5);
        return Numbers{100 * (t.WalkingSpeed() / before - 1)};
    }},
    {"Each level of mastery brings #% of all ammunition, and heals #%.", [](T& t) {
        T::SetHeroHealth(0.5f);
        t.Give();
        AmmoState& stock = T::Hero().Get<AmmoStatesComponent>().ammoStates[1];
        stock.amount = 0;
        const EventsEntity levelUp = T::Room().events.CreateEntity();
    levelUp.Add<LevelUpEventComponent>(1, T::IdOf(T::Hero()));
    t.Step();
    levelUp.Destroy();
        t.Play(0.2);
        const auto& life = T::Hero().Get<HealthComponent>();
        return Numbers{100.f * *stock.amount / stock.maxAmount, 100 * life.health / life.maxHealth - 50};
    }},
    {"Damage that the shields of guests hold back: #%.", [](T& t) {
        const float whole = t.ShotDamage();
        t.target.Add<ElementalShieldComponent>(T::Endless, T::Endless, 0.f,
            t.reference->Get<ElementalShieldRef>(EntityRefId("shield_fire")),
            t.reference->Get<ElementalDamageTagRef>(EntityRefId("damage_tag_fire")));
        const float before = whole - t.ShotDamage();
        t.Give();
        return Numbers{100 * ((whole - t.ShotDamage()) / before - 1)};
    }},
    {"Your hits set a guest on fire, every # s.", [](T& t) {
        t.Target();
        t.Give();
        t.HoldFire(false);
        Numbers times;
        for (float time = 0; time < 12; time += 0.05f) {
            t.Load();
            t.Step();
            if (T::CountFires() > 0) times.push_back(time);
        }
        return times.size() < 2 ? Numbers{} : Numbers{times[1] - times[0]};
    }, "mac10", "survivor", 0.2f},
    {"Every #th guest you kill is worth a grenade, thrown at once.", [](T& t) {
        t.Give();
        for (float kills = 1; kills < 20; kills++) {
            t.Slay();
            if (t.PlayUntil([] { return !T::Room().game.GetGroup<AllOf<ProjectileComponent>>().IsEmpty(); }, 0.6))
                return Numbers{kills};
        }
        return Numbers{};
    }},
    {"Your flames come closer together. With Underfloor heating, the floor burns sooner, too.", [](T& t) {
        const float before = t.CountFlames();
        t.Give();
        return Numbers{float(t.CountFlames() > before * 1.1f)};
    }, "mac10", "cook"},
    {"Your flames do half as much damage again, and leave acid behind.", [](T& t) {
        const auto burn = [&] {
            t.HoldFire(true);
            T::Skill(1).Get<ChargerComponent>().currentCharges = 1;
            const int32_t first = t.log->events.Count();
            t.Tap(Key::MouseRight);
            t.Play(7);
            float most = 0;
            for (const T::Hit& hit : t.Hits(first, t.target, false)) most = std::max(most, hit.damage);
            return most;
        };
        t.Target(3);
        const float before = burn();
        t.Give();
        const float after = burn();
        return Numbers{float(std::abs(after / before - 1.5f) < 0.05f && t.HasEffect(t.target, "effect_acid"))};
    }, "mac10", "cook"},
    {"You take all abilities that are offered.", [](T& t) {
        t.Give();
        return Numbers{float(T::Match().Get<MiscParamsComponent>().abilitySelectionMode == AbilitySelectionMode::All)};
    }},
    {"One ability fewer to choose from.", [](T& t) {
        const int32_t before = T::Match().Get<MiscParamsComponent>().abilitiesToReturn;
        t.Give();
        return Numbers{float(T::Match().Get<MiscParamsComponent>().abilitiesToReturn == before - 1)};
    }},
    {"You begin with Second breakfast and Rush hour.", [](T& t) {
        t.Give();
        t.Give();
        return Numbers{float(t.Run().ChosenAbilitiesLevels().Count() == 2)};
    }},
    {"Your ammunition never runs out.", [](T& t) {
        t.Give();
        return Numbers{float(std::ranges::none_of(T::Hero().Get<AmmoStatesComponent>().ammoStates,
            [](const AmmoState& stock) { return stock.amount.has_value(); }))};
    }},
    {"All weapons that lie around are master's weapons.", [](T& t) { 
        return t.Weapons("mutator_masterly", [](const WeaponRef& weapon) { return weapon.rarityRef->rarityStars == 3; });
     }},
    {"The weapons room has only the loud ones.", [](T& t) { 
        return t.Weapons("mutator_loud", [](const WeaponRef& weapon) {
            const String group = weapon.weaponSkinRef->groupRef->id.id;
            return group == "weapon_group_chef" || group == "weapon_group_carousel" || group == "weapon_group_sommelier";
        });
     }},
    {"What guests drop is cleared away after # s.", [](T& t) {
        t.Give();
        return Numbers{t.LifeOfADrop()};
    }, "mac10", "survivor", 0.1f},
    {"Every # s of a fight cost #% of your health.", [](T& t) {
        t.HoldFire(true);
        t.Target(8);
        t.Give();
        Numbers times, shares;
        float last = T::Hero().Get<HealthComponent>().health;
        for (float time = 0; time < 20; time += 0.05f) {
            t.Step();
            if (const float health = T::Hero().Get<HealthComponent>().health; health < last) {
                times.push_back(time);
                shares.push_back(100 * (std::exchange(last, health) - health) / T::Endless);
            }
        }
        return times.size() < 2 ? Numbers{} : Numbers{times[1] - times[0], shares[0]};
    }},
    {"Nothing slows the guests down, and stuns are half as long.", [](T& t) {
        t.HoldFire(true);
        t.Target(8);
        t.Give();
        const float start = T::Now();
        Gameplay::TryStunCharacter(T::Room(), t.target, 4);
        t.PlayUntil([&] { return !t.target.Has<StunnedComponent>(); }, 6);
        Gameplay::TrySlowdownCharacter(T::Room(), t.target, 2, 0.5f);
    EXPECT_FALSE(t.target.Has<SlowdownComponent>());
        return Numbers{float(std::abs(T::Now() - start - 2) < 0.15f)};
    }},
    {"Guests rest #% less between their attacks.", [](T& t) {
        const auto rest = [&] {
            const int32_t first = t.log->events.Count();
            t.Play(30);
            Numbers times;
            for (int32_t i = first; i < t.log->events.Count(); i++)
                if (t.log->events[i].targetId == T::IdOf(T::Hero())) times.push_back(t.log->events[i].time);
            return times.size() < 2 ? 0 : (times.back() - times.front()) / (times.size() - 1);
        };
        t.HoldFire(true);
        const GameEntity guest = t.Spawn("mob_simpletank", {0, 0, 2});
        guest.Replace<HealthComponent>(T::Endless, T::Endless, T::Endless);
        t.Play(5);
        const float before = rest();
        t.Give();
        return Numbers{100 * (1 - rest() / before)};
    }, "mac10", "survivor", 0.5f}, // the attack itself takes as long as before
    {"Guests have #% more health.", [](T& t) {
        const float before = t.AddGuest({3, 0, 6}).Get<HealthComponent>().maxHealth;
        t.Give();
        const GameEntity guest = t.Spawn("mob_simpletank", {-3, 0, 6});
        const float own = guest.Get<HealthComponent>().baseMaxHealth;
        t.Play(0.2);
        return Numbers{before > 0 ? 100 * (guest.Get<HealthComponent>().maxHealth / own - 1) : 0};
    }},
};

// Each takes a part of the table.
struct EffectTextsPartTest : EffectTextsTest, testing::WithParamInterface<size_t> {
    static constexpr size_t Parts = 8;
};

TEST_P(EffectTextsPartTest, SayWhatHappens) {
    std::set<std::tuple<std::string, Numbers, BuffType>> measured; // many perks are alike
    for (const Promise& promise : GetPromises()) {
        const auto [text, numbers] = Read(promise);
        const auto* effect = std::ranges::find(Effects, text, &Effect::text);
        if (effect == std::end(Effects) || (effect - Effects) % Parts != GetParam() ||
            !measured.emplace(text, numbers, (*promise.modifiers)[0]->buffType).second)
            continue;
        SCOPED_TRACE(std::string(promise.id.View()) + ": " + text);
        Prepare(promise, *effect);
        Numbers result;
        EXPECT_NO_THROW(result = effect->measure(*this));
        // A text without numbers is true or not.
        EXPECT_TRUE(AreNear(result, numbers.empty() ? Numbers{1} : numbers, effect->tolerance))
            << "Measured: " << testing::PrintToString(result) << ", promised: " << testing::PrintToString(numbers);
    }
}
INSTANTIATE_TEST_SUITE_P(, EffectTextsPartTest, testing::Range<size_t>(0, EffectTextsPartTest::Parts));

TEST_F(EffectTextsTest, EachIsMeasured) {
    for (const Promise& promise : GetPromises()) {
        const std::string text = Read(promise).first;
        // Counts in the hero's attack before the match begins, as the numbers of his equipment do.
        if (text == "Attack +#") continue;
        if (std::ranges::none_of(Effects, [&](const Effect& effect) { return text == effect.text; }))
            ADD_FAILURE() << "The effect of " << promise.id.View() << " is not measured: " << text;
    }
}

} // namespace

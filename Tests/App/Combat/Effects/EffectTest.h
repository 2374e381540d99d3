#pragma once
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
#include "Physics/CharacterController.h"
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

using Numbers = std::vector<float>;

// A text about an ability, a perk, a talent or a house rule, and the modifiers that it speaks of.
struct Promise {
    String id, text;
    const List<Ref<ModifierRef>>* modifiers;
    Ref<AbilityLevelRef> abilityLevel;
};

// Measures in a match what such a text promises.
struct EffectTest : BotsTest {
    using Gauge = std::function<float(EffectTest&)>;
    static constexpr float Endless = 1e6f;

    void SetUp() override {}

    // The hero gets what the text is about.
    void Give() {
        if (const Ref<AbilityLevelRef> last = promise->abilityLevel)
            for (const Ref<AbilityLevelRef> level : last->ability->levels) {
                Gameplay::AddAbilityLevel(Room(), level);
                if (level == last) break;
            }
        else
            for (const Ref<ModifierRef> record : *promise->modifiers)
                Gameplay::CreateModifierEntity(Room().modifiers, record, Hero());
        Play(0.2);
    }

    // In percent; a fall is a negative rise.
    Numbers Rise(const Gauge& gauge) {
        const float before = gauge(*this);
        Give();
        return {(gauge(*this) / before - 1) * 100};
    }
    Numbers Fall(const Gauge& gauge) { return {-Rise(gauge)[0]}; }
    Numbers Gain(const Gauge& gauge) {
        const float before = gauge(*this);
        Give();
        return {gauge(*this) - before};
    }

    GameEntity AddGuest(Vector3 offset, float health = Endless, const char* kind = "mob_simpletank") {
        const GameEntity bot = Spawn(kind, offset);
        bot.Set<BotMindDisabledComponent>(true);
        bot.Replace<HealthComponent>(health, health, health);
        // In a close row, too, he keeps his place.
        bot.Get<CharacterControllerComponent>().controller->passesOthers = true;
        return bot;
    }
    GameEntity Target(float distance = 4) {
        if (target) return target;
        // So tall that nobody hits his head by chance, once he has risen.
        target = AddGuest({0, 0, distance}, Endless, "boss_cold_store");
        target.Set<BossCharacterComponent>(false);
        HoldFire(true);
        Play(2);
        return target;
    }
    static void SetHeroHealth(float fraction) { Hero().Replace<HealthComponent>(Endless * fraction, Endless, Endless); }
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
    // Less than one point of damage is nothing that a player would notice.
    static constexpr float LeastDamage = 1;
    // Damages of the hero to this guest, or to any, since a place in the log: by his weapon, or by anything else. Hits
    // in the head are left out, as they would hide what is measured.
    std::vector<Hit> Hits(int32_t first, GameEntity guest, bool areByWeapon = true) {
        std::vector<Hit> hits;
        for (int32_t i = first; i < log->events.Count(); i++) {
            const auto& event = log->events[i];
            if (event.invokerId != IdOf(Hero()) || event.targetId == IdOf(Hero()) ||
                event.modifiedDamage < LeastDamage || (guest && event.targetId != IdOf(guest)) ||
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
    float ClipSize() { return Weapon().Get<WeaponAmmoComponent>().clipSize; }
    float DamageTaken() {
        const int32_t first = log->events.Count();
        Gameplay::DamageCharacterEntityWithMelee(Room(), Target(), Hero(),
            reference->Get<BotAttackRef>(EntityRefId("mob_simpletank_slam"))->attackDamageRef);
        Play(0.1);
        for (int32_t i = first; i < log->events.Count(); i++)
            if (log->events[i].targetId == IdOf(Hero())) return log->events[i].modifiedDamage;
        return 0;
    }
    static GameEntity Skill(int32_t index) {
        for (const GameEntity skill : Room().game.GetGroup<AllOf<SkillComponent, ChargerComponent>>())
            if (index-- == 0) return skill;
        return {};
    }

    void Burn(GameEntity invoker, GameEntity target, const char* fire = "effect_burning") {
        Gameplay::CreateEffectOverTimeAddEventEntity(Room().events,
            reference->Get<EffectOverTimeRef>(EntityRefId(fire)), IdOf(invoker), IdOf(target), EventLife::NextPass);
    }
    static int32_t CountFires() { return Room().events.GetGroup<AllOf<EffectOverTimeAddEventComponent>>().Count(); }

    // Guests who were hit since then.
    int32_t CountHit(int32_t first, bool areByWeapon) {
        countsCriticals = true;
        std::set<uint32_t> ids;
        for (const Hit& hit : Hits(first, {}, areByWeapon)) ids.insert(hit.targetId.value);
        return ids.size();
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
    // Guests in a ring around the target.
    void AddCrowd(int32_t count) {
        Target(6);
        for (int32_t i = 0; i < count; i++) {
            const float angle = 6.28f * (i + 0.5f) / count;
            AddGuest({2 * std::cos(angle), 0, 6 + 2 * std::sin(angle)});
        }
        Play(1); // they can't be hurt before
    }

    std::shared_ptr<Kvd::DamageLogRecorder::DamageEventLog> log;
    GameEntity target, fireHold;
    bool countsCriticals = false;
    bool hasLightning = false;
    const Promise* promise = nullptr;
};

using T = EffectTest;

struct Effect {
    bool IsOfGrenades() const { return text.find("renade") != text.npos; }

    std::string_view text; // with # for each number
    Numbers (*measure)(EffectTest&);
    const char* weapon = "mac10";
    const char* hero = "survivor";
    float tolerance = 0.06f; // a share of the number
    bool needsSkill = false; // the hero's second one, in a fight
};

struct Effects : std::vector<Effect> {
    template<class... Settings> void Add(std::string_view text, Numbers (*measure)(EffectTest&), Settings... settings) {
        push_back({text, measure, settings...});
    }
};
Effects ValueEffects();   // plain values of the hero and his weapons
Effects ShotEffects();    // of shots, hits, magazines and kills
Effects HealthEffects();  // of what keeps the hero alive
Effects ElementEffects(); // of fire, acid and lightning
Effects SkillEffects();   // of dashes, grenades and the heroes' own skills
Effects RoomEffects();    // of house rules, on guests, drops and choices

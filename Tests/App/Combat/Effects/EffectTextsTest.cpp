#include "App/Combat/Effects/EffectTest.h"
#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Settings/PersistentSettings.h"

#include <random>

// What a player reads about an ability, a perk, a talent or a house rule is true: in a match its effect is measured,
// and must give the numbers of the text. Then he fights with it, and must not fare worse than with the level below.
namespace {

// The same numbers each time.
struct SeededRandom final : RandomHelper {
    float GetRange(float min, float max) override { return std::lerp(min, max, Value()); }
    float Value() override { return std::uniform_real_distribution<float>()(engine); }
    std::mt19937 engine;
};

const Effects& AllEffects() {
    static const Effects effects = [] {
        Effects all;
        for (const auto get : {ValueEffects, ShotEffects, HealthEffects, ElementEffects, SkillEffects, RoomEffects})
            std::ranges::copy(get(), std::back_inserter(all));
        return all;
    }();
    return effects;
}

// What a quarter of a minute of a fight comes to.
struct Fight {
    float shots = 0;  // damage of the hero's weapon to guests
    float others = 0; // damage of all else that he does to them
    float health = 0; // that he has won, or lost
    float own = 0;    // damage that he does to himself
};

struct EffectTextsTest : EffectTest {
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
    void Prepare(const Promise* promise, const Effect& effect) {
        this->promise = promise;
        frameTime = 0.05;
        for (auto* player : application.FindComponents<Roomfall::ScriptedPlayer>()) player->Object().Destroy();
        Enter(Format("map=map_test,weapon={0},hero={1}", effect.weapon, effect.hero));
        SetHeroHealth(1);
        Room().singleton.services().random = std::make_shared<SeededRandom>();
        // It would follow guests.
        Room().singleton.services().Resolve<Kvd::Ibo::UI::Root::IPersistentSettings>()->aimAssistance().value(false);
        log = Room().singleton.currentEventLog = std::make_shared<Kvd::DamageLogRecorder::DamageEventLog>();
        target = fireHold = {};
        hasLightning = false;
        Match().Get<MiscParamsComponent>().recoilMultiplier = 0;
        for (const ModifiersEntity modifier : Room().modifiers.GetGroup<AllOf<ModifierComponent>>())
            Gameplay::RemoveModifier(modifier); // those of the weapon
        countsCriticals = effect.text.find("ritical") != effect.text.npos;
        if (!countsCriticals) Gameplay::CreateModifierEntity(Room().modifiers, NoCriticals(), Hero());
        Play(0.2);
    }
    static Ref<ModifierRef> NoCriticals() {
        static ModifierRef record;
        record.triggerEffectType = TriggerEffectType::Permanent;
        record.buffType = BuffType::WeaponCritChange;
        record.buffParam1 = -100;
        return &record;
    }

    // The hero shoots and dashes, with guests in a row before him, others around him, and some who fall. He is hurt,
    // and burns now and then.
    Fight PlayFight(const Promise* promise, const Effect& effect) {
        Prepare(promise, effect);
        for (AmmoState& stock : Hero().Get<AmmoStatesComponent>().ammoStates) stock.amount.reset();
        HoldFire(true);
        const GameEntity attacker = AddGuest({0, 0, 4}, Endless, "mob_joe");
        for (const Vector3 position : {Vector3{0, 0, 6.5f}, {0, 0, 9}, {2, 0, 1}, {-2, 0, 1}, {3, 0, 4}, {-3, 0, 4}})
            AddGuest(position, Endless, "mob_joe");
        Play(1.5);
        if (promise)
            Give();
        else
            Play(0.2); // as long as that takes
        SetHeroHealth(0.5f);
        HoldFire(false);
        const Vector3 start = HeroPosition();
        const int32_t first = log->events.Count();
        for (int32_t second = 0; second < 16; second++) {
            Gameplay::GetTransform(Hero()).position(start);
            Gameplay::DamageCharacterEntityWithMelee(Room(), attacker, Hero(),
                reference->Get<BotAttackRef>(EntityRefId("mob_simpletank_slam"))->attackDamageRef);
            if (second % 8 == 0) Burn(attacker, Hero());
            if (second % 2 == 0) AddGuest({0.3f, 0, 2.5f}, 1, "mob_joe");
            if (second % 4 == 2) Tap(Key::Space);
            if (second % 4 == 3 && effect.needsSkill && !Skill(1).Get<SkillComponent>().isHandling) {
                Skill(1).Get<ChargerComponent>().currentCharges = 1;
                Tap(Key::MouseRight);
            }
            Play(0.9);
        }
        Fight fight{.health = Hero().Get<HealthComponent>().health - 0.5f * Endless};
        for (int32_t i = first; i < log->events.Count(); i++) {
            const auto& event = log->events[i];
            if (event.invokerId != IdOf(Hero())) continue;
            (event.targetId == event.invokerId             ? fight.own
                : reference->Find<WeaponRef>(event.source) ? fight.shots
                                                           : fight.others) += event.modifiedDamage;
        }
        return fight;
    }

    void ExpectNoWorse(const Fight& fight, const Fight& below, const Effect& effect) {
        const auto expect = [&](const char* what, float now, float before) {
            EXPECT_GE(now, before - 0.2f * std::abs(before)) << what;
        };
        expect("all damage", fight.shots + fight.others, below.shots + below.others);
        // A grenade hits now one guest, now three.
        if (!effect.IsOfGrenades()) expect("damage without the weapon", fight.others, below.others);
        expect("health", fight.health, below.health);
        EXPECT_EQ(fight.own, 0);
    }
};

bool AreNear(const Numbers& measured, const Numbers& expected, float tolerance) {
    return std::ranges::equal(measured, expected,
        [&](float one, float other) { return std::abs(one - other) <= std::abs(other) * tolerance; });
}

// Each takes a part of the table.
struct EffectTextsPartTest : EffectTextsTest, testing::WithParamInterface<size_t> {
    static constexpr size_t Parts = 8;

    template<class Use> void ForEachPromise(Use use) {
        std::set<std::tuple<std::string, Numbers, int32_t, BuffType>> known; // many perks are alike
        for (const Promise& promise : GetPromises()) {
            const auto [text, numbers] = Read(promise);
            const auto effect = std::ranges::find(AllEffects(), text, &Effect::text);
            const int32_t level = promise.abilityLevel ? promise.abilityLevel->order : 0;
            if (effect == AllEffects().end() || (effect - AllEffects().begin()) % Parts != GetParam() ||
                !known.emplace(text, numbers, level, (*promise.modifiers)[0]->buffType).second)
                continue;
            SCOPED_TRACE(std::string(promise.id.View()) + ": " + text);
            use(promise, *effect, numbers);
        }
    }
};

TEST_P(EffectTextsPartTest, SayWhatHappens) {
    ForEachPromise([&](const Promise& promise, const Effect& effect, const Numbers& numbers) {
        Prepare(&promise, effect);
        Numbers result;
        EXPECT_NO_THROW(result = effect.measure(*this));
        // A text without numbers is true or not.
        EXPECT_TRUE(AreNear(result, numbers.empty() ? Numbers{1} : numbers, effect.tolerance))
            << "Measured: " << testing::PrintToString(result) << ", promised: " << testing::PrintToString(numbers);
    });
}

TEST_P(EffectTextsPartTest, HelpInAFightAtLeastAsMuchAsTheLevelBelow) {
    std::map<std::tuple<String, String, bool>, Fight> without; // by weapon, hero, and whether he needs his skill
    Fight last;
    Ref<AbilityRef> lastAbility;
    ForEachPromise([&](const Promise& promise, const Effect& effect, const Numbers&) {
        const Ref<AbilityLevelRef> level = promise.abilityLevel;
        const Ref<MutatorRef> rule = reference->Find<MutatorRef>(EntityRefId(promise.id));
        if ((rule && !rule->isPositive) || (level && level->ability->oneOff)) return;
        if (!level || std::exchange(lastAbility, level->ability) != level->ability) {
            const std::tuple key{String(effect.weapon), String(effect.hero), effect.needsSkill};
            if (!without.contains(key)) without[key] = PlayFight(nullptr, effect);
            last = without[key];
        }
        const Fight fight = PlayFight(&promise, effect);
        ExpectNoWorse(fight, last, effect);
        last = fight;
    });
}
INSTANTIATE_TEST_SUITE_P(, EffectTextsPartTest, testing::Range<size_t>(0, EffectTextsPartTest::Parts));

TEST_F(EffectTextsTest, ARefinedWeaponDoesMore) {
    for (const Ref<WeaponSkinRef> skin : reference->GetAll<WeaponSkinRef>()) {
        float below = 0;
        for (const Ref<WeaponRef> weapon : skin->weaponVariants) {
            const std::string id(weapon->id.id.View());
            const float damage = PlayFight(nullptr, {.weapon = id.c_str()}).shots;
            EXPECT_GT(damage, below) << id;
            below = damage;
        }
    }
}

// Whoever has everything keeps through a door what it lets him have more of.
TEST_F(EffectTextsTest, LoseNothingAtADoor) {
    const auto pass = [&] {
        const int32_t next = Run().roomIndex + 1;
        Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
        ASSERT_TRUE(PlayUntil([&] { return Run().roomIndex == next && IsInRoom(); }));
        Play(0.2);
    };
    const auto has = [] {
        std::vector<float> amounts{
            Hero().Get<HealthComponent>().health, float(Weapon().Get<WeaponAmmoComponent>().ammo)};
        for (const AmmoState& stock : Hero().Get<AmmoStatesComponent>().ammoStates)
            amounts.push_back(stock.amount.value_or(0));
        return amounts;
    };
    Enter("room=1,scenario=scenario_quiet");
    SkipLevelUps();
    auto& perks = Match().Get<GameplayOptionsComponent>().gameplayOptions->equipmentData.perkModifiers;
    for (const Promise& promise : GetPromises()) {
        const Ref<AbilityLevelRef> level = promise.abilityLevel;
        if (level && !level->ability->oneOff) Run().ReplaceAbilityLevel(level);
        if (level || reference->Find<MutatorRef>(EntityRefId(promise.id))) continue;
        for (const Ref<ModifierRef> modifier : *promise.modifiers) perks.Add(modifier);
    }
    pass();
    auto& health = Hero().Get<HealthComponent>();
    health.health = health.maxHealth;
    Load();
    for (AmmoState& stock : Hero().Get<AmmoStatesComponent>().ammoStates)
        if (stock.amount) stock.amount = stock.maxAmount;
    const std::vector<float> full = has();
    pass();
    const std::vector<float> after = has();
    for (size_t i = 0; i < full.size(); i++) EXPECT_GE(after[i], full[i]) << i;
}

TEST_F(EffectTextsTest, NameAbilitiesThatAreOfferedAfterwards) {
    const auto texts = game->GetRootScope().Resolve<ILocalization>();
    std::map<String, Ref<AbilityRef>> named;
    const auto& abilities = reference->GetAll<AbilityRef>();
    for (const Ref<AbilityRef> ability : abilities) named["Goes with " + texts->GetString(ability->name)] = ability;
    for (const Ref<AbilityRef> ability : abilities)
        if (const auto other = named.find(texts->GetString(ability->prompt)); other != named.end()) {
            const auto &white = other->second->abilityWhiteList, &black = other->second->abilityBlackList;
            EXPECT_TRUE((white.IsEmpty() || white.Contains(ability)) && !black.Contains(ability))
                << ability->id.id.View();
        }
}

TEST_F(EffectTextsTest, EachIsMeasured) {
    for (const Promise& promise : GetPromises()) {
        const std::string text = Read(promise).first;
        // Counts in the hero's attack before the match begins, as the numbers of his equipment do.
        if (text == "Attack +#") continue;
        if (std::ranges::none_of(AllEffects(), [&](const Effect& effect) { return text == effect.text; }))
            ADD_FAILURE() << "The effect of " << promise.id.View() << " is not measured: " << text;
    }
}

} // namespace

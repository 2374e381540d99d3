#include "Combat/Skills/Skills.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/DamageEvents.h"
#include "Core/Events/RoomEvents.h"
#include "Match/MatchTest.h"
#include "Records/Projectiles.h"
#include "Records/Skills.h"
#include "Records/Weapons.h"
#include "Support/ExpectedLog.h"

namespace {

struct BuffSystemsTest : MatchTest {
    BuffSystemsTest() {
        match.Add<DropTriggerWeightChangersComponent>();
        contexts.game.Set<ElementActivitiesComponent>();
    }

    template<class T, class... A> ModifiersEntity Buff(A&&... fields) {
        return MatchTest::Buff<T>(hero, std::forward<A>(fields)...);
    }
    // What the system sees in the last pass of the buff.
    void End(ModifiersEntity buff) {
        buff.Set<ToDeleteComponent>(true);
        Pass();
    }
};

} // namespace

// Each value while the buffs are there, and after they have ended.
TEST_F(BuffSystemsTest, ChangesAreTakenBack) {
    SkillRef dash, katana;
    dash.chargeDuration = 20;
    const GameEntity skill = contexts.game.CreateEntity();
    skill.Add<SkillComponent>(&dash);
    skill.Add<ChargerComponent>(2, 1, 20.f);
    AmmoRef ammo;
    ammo.maxAmount = 30;
    hero.Add<AmmoStatesComponent>().ammoStates.Emplace(&ammo, 10, 30);

    const auto& misc = match.Get<MiscParamsComponent>();
    const auto& charger = skill.Get<ChargerComponent>();
    const auto values = [&] {
        const auto& hidden = contexts.game.Get<ElementActivitiesComponent>().elementActivities;
        const auto& weights = match.Get<DropTriggerWeightChangersComponent>().changers;
        const int32_t* minimap = hidden.Find(ElementType::Minimap);
        const Decimal* weight = weights.Find("chest");
        return std::vector<double>{double(misc.abilitiesToReturn), misc.recoilMultiplier,
            double(minimap ? *minimap : 0), weight ? weight->ToDouble() : 0, double(charger.maxCharges),
            double(charger.currentCharges), charger.chargeDuration,
            double(hero.Get<AmmoStatesComponent>().ammoStates[0].maxAmount)};
    };
    const std::vector<double> before = values();
    const ModifiersEntity buffs[] = {
        Buff<AbilitiesCountBuffComponent>(-1), Buff<WeaponRecoilChangeBuffComponent>(-0.5f),
        Buff<HideElementBuffComponent>(List<ElementType>{ElementType::Minimap}),
        Buff<DropCountChangeBuffComponent>(0.25f, "chest"), Buff<SkillChargesBuffComponent>(1),
        Buff<SkillChargesBuffComponent>(5, List<Ref<SkillRef>>{&katana}),
        Buff<SkillCooldownChangeBuffComponent>(List<Ref<SkillRef>>{&dash}, -2.f, -0.25f),
        Buff<AmmoMaxAmountChangeBuffComponent>(0.25f), // 7.5 rounds
    };
    for (int i = 0; i < 2; i++) { // once only
        Pass();
        EXPECT_EQ(values(), (std::vector<double>{2, 0.5, 1, 0.25, 3, 2, 13, 38}));
    }
    for (const ModifiersEntity buff : buffs) buff.Set<ToDeleteComponent>(true);
    Pass();
    EXPECT_EQ(values(), before);
    EXPECT_TRUE(contexts.modifiers.Entities().IsEmpty());
}

TEST_F(BuffSystemsTest, HealthMovesWithItsMaximum) {
    hero.Replace<HealthComponent>(40.f, 100.f, 100.f);
    const auto& health = hero.Get<HealthComponent>();
    const ModifiersEntity half = Buff<HealthFactorBuffComponent>(0.5f);
    Buff<HealthFactorBuffComponent>(-1.f); // would leave nothing
    Pass();
    EXPECT_TRUE(health.maxHealth == 150 && health.health == 90);
    const ModifiersEntity more = Buff<HealthMaxChangeBuffComponent>(0.1f, 20.f);
    Pass();
    EXPECT_NEAR(health.maxHealth, 198, 0.001);
    End(more);
    End(half);
    EXPECT_NEAR(health.maxHealth, 100, 0.001);
    EXPECT_NEAR(health.health, 40, 0.001);
}

TEST_F(BuffSystemsTest, BuffsOfTheWholeMatchCountWhileTheyAreThere) {
    const auto& misc = match.Get<MiscParamsComponent>();
    const ModifiersEntity all = Buff<AllAbilitiesBuffComponent>();
    const ModifiersEntity large = Buff<BotSizeScaleBuffComponent>(1.5f);
    Buff<BotSizeScaleBuffComponent>(2.f);
    Pass();
    EXPECT_EQ(misc.abilitySelectionMode, AbilitySelectionMode::All);
    EXPECT_EQ(misc.botSizeScale, 3);
    End(all);
    End(large);
    Pass();
    EXPECT_EQ(misc.abilitySelectionMode, AbilitySelectionMode::Single);
    EXPECT_EQ(misc.botSizeScale, 2);
}

TEST_F(BuffSystemsTest, SomeActOnceWhenTheyBegin) {
    AmmoRef light, heavy;
    auto& stocks = hero.Add<AmmoStatesComponent>().ammoStates;
    stocks.Emplace(&light, 10, 30);
    stocks.Emplace(&heavy, 10, 30);
    Buff<StockAmmoChangeBuffComponent>(0.51f, List<Ref<AmmoRef>>{&light});
    Buff<StockAmmoOverrideBuffComponent>(std::nullopt, List<Ref<AmmoRef>>{&heavy});
    const GameEntity weapon = contexts.game.CreateEntity(), skill = contexts.game.CreateEntity();
    weapon.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    hero.Add<WeaponSlotsComponent>(WeaponSlot::Slot2).weaponSlots[1] = Id(weapon);
    Buff<WeaponPowerUpBuffComponent>(5, 8);
    SkillRef dash;
    skill.Add<SkillComponent>(&dash);
    skill.Add<ChargerComponent>(2, 0, 20.f, 7.f);
    Buff<SkillCooldownResetBuffComponent>(nullptr, 1);
    Pass();
    Pass();
    EXPECT_EQ(stocks[0].amount, 26);
    EXPECT_FALSE(stocks[1].amount);
    EXPECT_EQ(weapon.Get<WeaponPowerUpComponent>().killAmountLeft, 5);
    EXPECT_TRUE(skill.Get<ChargerComponent>().currentCharges == 1 && skill.Get<ChargerComponent>().chargePassed == 7);
    Buff<SkillCooldownResetBuffComponent>(nullptr, 5);
    Pass();
    EXPECT_TRUE(skill.Get<ChargerComponent>().currentCharges == 2 && skill.Get<ChargerComponent>().chargePassed == 0);
}

TEST_F(BuffSystemsTest, EventsAreChangedBeforeTheyAreHandled) {
    EffectOverTimeRef fire;
    fire.duration = 3;
    Buff<EotDurationChangeBuffComponent>(List<Ref<EffectOverTimeRef>>{&fire}, 1.f);
    Buff<EotDurationChangeBuffComponent>(List<Ref<EffectOverTimeRef>>{&fire}, 2.f);
    Buff<DropLifetimeOverrideBuffComponent>(10.f);
    Buff<DropLifetimeOverrideBuffComponent>(4.f);

    // They would end with the pass.
    const EventsEntity effect =
        CreateEffectOverTimeAddEventEntity(contexts.events, &fire, Id(hero), Id(bot), EventLife::UntilHandled);
    const auto dropFrom = [this](GameEntity source) {
        const EventsEntity drop = CreateEvent(contexts.events, EventLife::UntilHandled);
        drop.Add<DropItemEventComponent>();
        drop.Add<DropItemTriggerObjectComponent>(Id(source));
        return drop;
    };
    const GameEntity chest = Bot();
    chest.Add<InteractiveObjectComponent>().state = InteractiveObjectState::Used;
    const EventsEntity drop = dropFrom(bot), inChest = dropFrom(chest), onStand = dropFrom(hero);
    onStand.Get<DropItemEventComponent>().dropPointTransform = bodies[0].get();
    Pass();
    EXPECT_EQ(effect.Get<EffectOverTimeAddEventComponent>().duration, 6);
    EXPECT_EQ(drop.Get<DropItemEventComponent>().lifeTime, 4);
    for (const EventsEntity offer : {inChest, onStand}) EXPECT_FALSE(offer.Get<DropItemEventComponent>().lifeTime);
}

TEST_F(BuffSystemsTest, SkillsThatStartWorkLonger) {
    SkillRef dash, katana;
    dash.activityDuration = 5;
    const GameEntity skill = contexts.game.CreateEntity();
    skill.Add<SkillProgressionComponent>(&dash, 7.f); // what a former start has left
    Buff<SkillDurationChangeBuffComponent>(2.f);
    Buff<SkillDurationChangeBuffComponent>(9.f, List<Ref<SkillRef>>{&katana});
    CreateEvent<StartSkillEventComponent>(contexts.events, Id(hero), &dash);
    Pass();
    Pass();
    EXPECT_EQ(skill.Get<SkillProgressionComponent>().activityDuration, 7);
}

TEST_F(BuffSystemsTest, HealAndEffectsComeAsEvents) {
    hero.Replace<HealthComponent>(40.f, 200.f, 200.f);
    Collector<EventsContext> heals({contexts.events.GetGroup<AllOf<HealEventComponent>>().Added()});
    Buff<HealBuffComponent>(0.25f);
    EffectOverTimeRef fire;
    const ModifiersEntity burning =
        Buff<EotApplyOnBuffComponent>(SpawnPositionType::Target, List<Ref<EffectOverTimeRef>>{&fire});
    burning.Add<TriggerParticipantsComponent>(List<ParticipantData>{{EntityId{7}}, {EntityId{8}}});
    contexts.game.Replace<TimeComponent>();
    systems.core.Execute();
    std::vector<EventsEntity> events;
    heals.Take(events);
    ASSERT_EQ(events.size(), 1);
    EXPECT_EQ(events[0].Get<HealEventComponent>().heal, 50);
    EXPECT_EQ(contexts.events.GetGroup<AllOf<EffectOverTimeAddEventComponent>>().Count(), 2);
}

TEST_F(BuffSystemsTest, SkillsAreChangedWhenTheyStart) {
    const Tests::ExpectedLog log{"sfxName is empty"};
    SkillRef dash;
    dash.id.id = "dash";
    KatanaSkillRef katanaRecord;
    hero.Set<InvisibleComponent>(true);
    auto& katana = hero.Add<KatanaSkillComponent>(&katanaRecord);
    katana.beforeHitDuration = 1;
    katana.singleTargetDamageCoef = 2;
    katana.strikesLeft = 1;
    hero.Add<KatanaSkillStateComponent>(KatanaState::Init);
    FlamethrowerSkillRef flamesRecord;
    flamesRecord.runUpDuration = 10;
    const auto& flames = hero.Add<FlamethrowerSkillComponent>(FlamethrowerSkillComponent{.skillRef = &flamesRecord});
    InvisibilitySkillRef invisibilityRecord;
    invisibilityRecord.activityDuration = invisibilityRecord.delayAnim = 10;
    CreateSkillEntity(contexts.game, &invisibilityRecord, Id(hero))
        .Get<SkillProgressionComponent>()
        .activityTimePassed = 0;
    const auto& invisibility = hero.Add<InvisibilitySkillComponent>(&invisibilityRecord);
    const GameEntity skill = contexts.game.CreateEntity();
    skill.Add<SkillProgressionComponent>(&katanaRecord, 5.f);
    FlamethrowerAttackRef first, second;

    Buff<InvisKatanaDamageBuffComponent>(0.5f);
    Buff<SingleTargetKatanaDamageBuffComponent>(0.2f);
    Buff<SingleTargetKatanaDamageBuffComponent>(0.3f);
    Buff<KatanaIgnoreBodyPartsBuffComponent>(List<CharacterBodyPartType>{CharacterBodyPartType::Shield});
    Buff<KatanaComboBuffComponent>(3.f);
    Buff<InvisKatanaBuffComponent>(List<Ref<SkillRef>>{&dash});
    Buff<FlamethrowerDistanceBuffComponent>(4.f);
    Buff<FlamethrowerAttackBuffComponent>(&first);
    Buff<FlamethrowerAttackBuffComponent>(&second);
    Pass();
    EXPECT_EQ(katana.damageCoef, 1.5f);
    EXPECT_EQ(katana.singleTargetDamageCoef, 3);
    EXPECT_TRUE(katana.ignoredBodyParts.Contains(CharacterBodyPartType::Shield));
    EXPECT_EQ(katana.strikesLeft, 1) << "the first of two has begun";
    EXPECT_EQ(skill.Get<SkillProgressionComponent>().activityDuration, 6);
    EXPECT_TRUE(invisibility.allowedSkills.Contains(dash.id));
    EXPECT_EQ(flames.flameBallMaxRange, 4);
    EXPECT_EQ(flames.attackRef, &first);

    katana.strikesLeft = 0;
    hero.Replace<KatanaSkillStateComponent>(KatanaState::BeforeHit);
    Pass();
    EXPECT_EQ(katana.damageCoef, 4.5f);
    EXPECT_EQ(katana.singleTargetDamageCoef, 3);
    EXPECT_EQ(flames.flameBallMaxRange, 4);
}

TEST_F(BuffSystemsTest, ReloadingIsInstantAsLongAsABuffIsThere) {
    const ModifiersEntity first = Buff<InstantReloadBuffComponent>(), second = Buff<InstantReloadBuffComponent>();
    Pass();
    End(first);
    EXPECT_TRUE(hero.Has<WeaponInstantReloadComponent>());
    End(second);
    EXPECT_FALSE(hero.Has<WeaponInstantReloadComponent>());
}

TEST_F(BuffSystemsTest, ABuffWorksAroundItsOwner) {
    GameEntity bots[] = {bot, Bot({5.01f, 0, 0})};
    bot.Get<TransformComponent>().transform->transform.position({5, 0, 0});
    const auto modifiersOf = [&](GameEntity bot) {
        int32_t count = 0;
        for (const ModifiersEntity modifier : contexts.modifiers.GetGroup<AllOf<ModifierComponent>>())
            count += modifier.Get<ModifierComponent>().masterCharacterEntityId == Id(bot);
        return count;
    };
    const EventsGroup effects = contexts.events.GetGroup<AllOf<EffectOverTimeAddEventComponent>>();
    EffectOverTimeRef fire;
    ModifierRef given;
    const ModifiersEntity aura = Buff<AuraBuffComponent>(25.f, 2.f, &fire);
    const ModifiersEntity near =
        Buff<AssignModifierBuffComponent>(25.f, AssignModifierBuffTarget::All, List<Ref<ModifierRef>>{&given});
    for (int i = 0; i < 2; i++) { // not twice
        Pass();
        EXPECT_EQ(effects.Count(), i == 0 ? 1 : 0);
        EXPECT_TRUE(modifiersOf(bots[0]) == 1 && modifiersOf(bots[1]) == 0);
    }
    bot.Get<TransformComponent>().transform->transform.position({6, 0, 0});
    Pass();
    EXPECT_EQ(modifiersOf(bots[0]), 0);
    End(near);
    End(aura);

    const ModifiersEntity all =
        Buff<AssignModifierBuffComponent>(0.f, AssignModifierBuffTarget::All, List<Ref<ModifierRef>>{&given});
    Pass();
    EXPECT_TRUE(modifiersOf(bots[0]) == 1 && modifiersOf(bots[1]) == 1);
    End(all);
    EXPECT_TRUE(modifiersOf(bots[0]) == 0 && modifiersOf(bots[1]) == 0);
}

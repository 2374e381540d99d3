#include "Combat/Buffs/Modifiers.h"

#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Triggers.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Events/ActionEvents.h"
#include "Core/MatchSystems.h"
#include "Records/Abilities.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Records/Projectiles.h"
#include "Records/Skills.h"

#include <gtest/gtest.h>

namespace {

struct ModifiersTest : testing::Test {
    ModifiersTest() {
        contexts.singleton.Set<UniqueComponent>(true);
        record.id.id = "rule";
        hero.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    }

    ModifiersEntity Modifier() { return CreateModifierEntity(contexts.modifiers, &record, hero); }
    ModifiersEntity Buff(ModifiersEntity modifier) {
        return CreateBuffEntity(contexts, reference, modifier, hero.Get<EntityIdComponent>().id);
    }
    ModifiersEntity Buff(BuffType type, std::array<float, 5> numbers = {}) {
        record.buffType = type;
        std::tie(record.buffParam1, record.buffParam2, record.buffParam3, record.buffParam4, record.buffParam5) =
            std::tuple_cat(numbers);
        return Buff(Modifier());
    }
    void Pass() { systems.Update(Time()); }

    Contexts contexts;
    MatchSystems systems{contexts};
    GameEntity hero = contexts.game.CreateEntity();
    IReference reference{[] {
        Kvd::Reference::RecordMap records;
        const EntityRefId id("fire");
        records.Add(id, std::make_unique<EffectOverTimeRef>())->id = id;
        return records;
    }(), "test"};
    ModifierRef record;
};

} // namespace

TEST_F(ModifiersTest, EveryTypeHasARecipe) {
    for (const EnumValue& type : TypeOf<BuffType>().values) {
        record.buffType = static_cast<BuffType>(type.value);
        try {
            AddBuffEffectComponent(contexts.modifiers.CreateEntity(), record, reference);
        } catch (const NotSupportedException&) {
            ADD_FAILURE() << type.name.View();
        } catch (const Exception&) { // asks for more than an empty record has
        }
    }
    for (const EnumValue& type : TypeOf<TriggerEffectType>().values) {
        record.triggerEffectType = static_cast<TriggerEffectType>(type.value);
        EXPECT_NO_THROW(SpecifyTriggerEffect(contexts.modifiers.CreateEntity(), record)) << type.name.View();
    }
}

TEST_F(ModifiersTest, BuffsAreMadeOfTheirRecord) {
    EXPECT_EQ(Buff(BuffType::AdditionalShot, {25, 2.9f}).Get<AdditionalShotBuffComponent>().chance, 0.25f);
    EXPECT_EQ(Buff(BuffType::AdditionalShot, {25, 2.9f}).Get<AdditionalShotBuffComponent>().numberShots, 2);
    EXPECT_FALSE(Buff(BuffType::StockAmmoOverride, {-1}).Get<StockAmmoOverrideBuffComponent>().ammoAmount);
    EXPECT_EQ(Buff(BuffType::StockAmmoOverride, {-3}).Get<StockAmmoOverrideBuffComponent>().ammoAmount, -3);
    EXPECT_FALSE(Buff(BuffType::InstantKill, {10, 5}).Has<WeaponDependentBuffDataComponent>());
    EXPECT_EQ(Buff(BuffType::InstantKill, {10, 5, 2}).Get<WeaponDependentBuffDataComponent>().rateOfFireCoef, 2);
    EXPECT_FALSE(Buff(BuffType::KatanaIgnoreBodyParts).Has<KatanaIgnoreBodyPartsBuffComponent>());

    record.buffParamString1 = "TRUE";
    for (const BuffType type : {BuffType::WeaponBursting, BuffType::SplinterBullet}) {
        const auto splinters = Buff(type, {12.7f, 3, 4}).Get<SplinterBulletBuffComponent>();
        EXPECT_EQ(splinters.damageCoef, 0.12f);
        EXPECT_TRUE(splinters.count == 4 && splinters.secondaryShotIsRaycast);
    }
    record.buffParamString1 = "Head, Shield";
    EXPECT_EQ(Buff(BuffType::KatanaIgnoreBodyParts).Get<KatanaIgnoreBodyPartsBuffComponent>().ignoredBodyParts[1],
        CharacterBodyPartType::Shield);
    record.buffParamString1 = "Target";
    const ModifiersEntity around = Buff(BuffType::EotApplyAround, {50, 4});
    EXPECT_EQ(around.Get<EotApplyAroundBuffComponent>().sourcePosition, SpawnPositionType::Target);
    EXPECT_TRUE(around.Has<TriggerParticipantsComponent>());
    record.buffParamString1 = "fire";
    const auto aura = Buff(BuffType::Aura, {5, 2}).Get<AuraBuffComponent>();
    EXPECT_EQ(aura.sqrRadius, 25);
    EXPECT_EQ(aura.effectOfTimeRef->id.id, "fire");

    ElementalEffectVisualRef visual;
    record.buffParamRefs.Add(&visual);
    const ModifiersEntity slowdown = Buff(BuffType::SlowdownOnHit, {3, 30, 20, 6});
    EXPECT_EQ(slowdown.Get<SlowdownOnHitBuffComponent>().slowdownCoef, 0.7f);
    EXPECT_EQ(slowdown.Get<SlowdownOnHitBuffComponent>().elementalEffectVisualRef, &visual);
    EXPECT_FLOAT_EQ(slowdown.Get<WeaponDependentBuffDataComponent>().chanceCoef, 0.2f);
}

TEST_F(ModifiersTest, ABadRecordIsAnErrorAndLeavesNothingBehind) {
    DamageRef damage;
    SkillRef skill;
    skill.id.id = "dash";
    const auto expectError = [&](BuffType type, const char* text) {
        const int32_t count = contexts.modifiers.Entities().Count();
        try {
            Buff(type);
            ADD_FAILURE() << text;
        } catch (const Exception& error) {
            EXPECT_EQ(error.Message(), text);
        }
        EXPECT_EQ(contexts.modifiers.Entities().Count(), count + 1); // the modifier
    };
    expectError(BuffType::HealthRegen, "modifierRef.buffParam1 for HealthRegen MUST be > 0");
    expectError(BuffType::SelfDamage, "modifierRef.buffParam1 for SelfDamage MUST be > 0");
    expectError(static_cast<BuffType>(TypeOf<BuffType>().values.size()), "Buff creation is not implemented");
    record.buffParamRefs.Add(&skill);
    expectError(BuffType::StockAmmoChange, "ParseRefs: dash is not AmmoRef");
    expectError(BuffType::CreateDamageZone, "ParseRef: dash is not DamageZoneRef");
    record.buffParamString1 = "Moon";
    expectError(BuffType::HideElement, "ElementType has no value Moon");

    record.triggerEffectType = static_cast<TriggerEffectType>(TypeOf<TriggerEffectType>().values.size());
    const int32_t count = contexts.modifiers.Entities().Count();
    EXPECT_THROW(Modifier(), NotSupportedException);
    EXPECT_EQ(contexts.modifiers.Entities().Count(), count);
}

TEST_F(ModifiersTest, TriggersAreMadeOfTheirRecord) {
    record.triggerParam1 = 2;
    record.triggerParam2 = 10;
    record.triggerParam3 = 50;
    record.triggerParamString2 = "Head,Body";
    record.showTriggerProgress = true;
    const auto make = [&](TriggerEffectType type) {
        record.triggerEffectType = type;
        return Modifier();
    };
    const ModifiersEntity kill = make(TriggerEffectType::Kill);
    EXPECT_EQ(kill.Get<KillTriggerComponent>().killRequiredAmount, 50);
    EXPECT_EQ(kill.Get<KillTriggerComponent>().hitEffectType[1], HitEffectType::Body);
    EXPECT_EQ(kill.Get<KillTriggerComponent>().duration, 10);
    EXPECT_TRUE(kill.Has<TriggerProgressComponent>());
    const auto time = make(TriggerEffectType::Time).Get<TimeTriggerComponent>();
    EXPECT_EQ(time.period, 10);
    EXPECT_EQ(time.time, 5);
    EXPECT_EQ(time.cooldown, 2);
    EXPECT_FALSE(time.started);
    EXPECT_EQ(time.timeLeft, 2);
    EXPECT_FALSE(make(TriggerEffectType::BotSpecialAction).Has<BotSpecialActionTriggerComponent>());
    BotSpecialActionRef action;
    record.triggerParamRefs.Add(&action);
    EXPECT_TRUE(make(TriggerEffectType::BotSpecialAction).Has<BotSpecialActionTriggerComponent>());
}

TEST_F(ModifiersTest, ABuffEndsWithItsModifier) {
    record.passiveHudVFXName = PassiveHUDVFXType::MoveSpeed;
    record.buffType = BuffType::SlowdownResistance;
    const auto end = [&](const std::function<void(ModifiersEntity)>& how) {
        const ModifiersEntity modifier = Modifier(), buff = Buff(modifier);
        modifier.Add<MasterEntityDataComponent>(EntityId{77});
        EXPECT_EQ(modifier.Get<ModifierComponent>().buffId, buff.Get<EntityIdComponent>().id);
        EXPECT_TRUE(buff.Get<BuffComponent>().justAdded);
        const HUDEntity effect = contexts.hUD.Find<EntityIdComponent>(buff.Get<PassiveHUDVFXIdComponent>().id);
        EXPECT_EQ(effect.Get<PassiveHUDVFXComponent>().effect, PassiveHUDVFXType::MoveSpeed);
        how(modifier);
        EXPECT_TRUE(modifier && !modifier.Has<ToDeleteComponent>()); // until the next pass
        Pass();
        if (modifier) Pass(); // an event asked for it
        EXPECT_FALSE(modifier || buff || effect);
    };
    end([](ModifiersEntity modifier) { RemoveModifier(modifier); });
    end([&](ModifiersEntity) { RemoveModifier(contexts.modifiers, record.id); });
    end([&](ModifiersEntity) { RemoveAllModifierForCharacter(contexts.modifiers, hero.Get<EntityIdComponent>().id); });
    end([&](ModifiersEntity modifier) {
        CreateEvent<RemoveModifierEventComponent>(contexts.events, modifier.Get<EntityIdComponent>().id);
    });
}

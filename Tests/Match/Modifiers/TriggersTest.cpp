#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Match/MatchTest.h"
#include "Records/Skills.h"
#include "Support/ExpectedLog.h"

namespace {

struct TriggersTest : MatchTest {
    ModifiersEntity Modifier(TriggerEffectType type, std::array<float, 3> numbers = {}) {
        record.triggerEffectType = type;
        std::tie(record.triggerParam1, record.triggerParam2, record.triggerParam3) = std::tuple_cat(numbers);
        return modifier = CreateModifierEntity(contexts.modifiers, &record, hero);
    }
    // One pass a second, and whether the modifier holds in each.
    std::string Passes(int count) {
        std::string states;
        for (int i = 0; i < count; i++) {
            Pass();
            states += modifier.Get<ModifierComponent>().isActive ? '#' : '.';
        }
        return states;
    }
    void Kill() {
        CreateEvent<KillEventComponent>(
            contexts.events, Id(hero), EntityId{7}, HitEffectType::Body, damage.tags.Clone());
    }

    ModifiersEntity modifier;
};

} // namespace

TEST_F(TriggersTest, GoByTheTime) {
    Modifier(TriggerEffectType::Permanent);
    EXPECT_EQ(Passes(3), "###");
    Modifier(TriggerEffectType::OneTime, {2});
    EXPECT_EQ(Passes(4), "##..");
    Modifier(TriggerEffectType::Time, {1, 3, 100}); // the first period counts as over
    EXPECT_EQ(Passes(8), ".##.##.#");
    Modifier(TriggerEffectType::Movement, {2});
    EXPECT_EQ(Passes(3), "#..");
    bodies[0]->transform.position({3, 0, 0});
    EXPECT_EQ(Passes(2), "#.");
    Modifier(TriggerEffectType::Idle, {2, 1, 2});
    EXPECT_EQ(Passes(5), "...##");
    bodies[0]->transform.position({0, 0, 0});
    EXPECT_EQ(Passes(3), "#..");
}

// A modifier without uses left in this run doesn't hold again, in no room.
TEST_F(TriggersTest, AreUsedUp) {
    hero.Get<HealthComponent>().health = 19;
    Modifier(TriggerEffectType::HealthAmount, {20, 2});
    EXPECT_EQ(Passes(4), ".##."); // the room begins with the first pass
    Modifier(TriggerEffectType::HealthAmount, {20, 2});
    EXPECT_EQ(Passes(2), "..");
    ModifierRef other;
    other.triggerEffectType = TriggerEffectType::OncePerRoom;
    other.triggerParam3 = 1;
    modifier = CreateModifierEntity(contexts.modifiers, &other, hero);
    EXPECT_EQ(Passes(2), "#.");
    modifier = CreateModifierEntity(contexts.modifiers, &other, hero);
    EXPECT_EQ(Passes(2), "..");
}

TEST_F(TriggersTest, FollowWhatTheMasterDoes) {
    SkillRef dash, katana;
    record.triggerParamRefs = {&dash};
    Modifier(TriggerEffectType::SkillStart, {2});
    CreateEvent<StartSkillEventComponent>(contexts.events, Id(hero), &katana);
    EXPECT_EQ(Passes(1), ".");
    CreateEvent<StartSkillEventComponent>(contexts.events, Id(hero), &dash);
    EXPECT_EQ(Passes(2), "##");
    CreateEvent<StartSkillEventComponent>(contexts.events, Id(hero), &dash); // from here on again
    EXPECT_EQ(Passes(4), "###.");
}

TEST_F(TriggersTest, CountKillsAndTellWhoDied) {
    record.triggerDamageTags = damage.tags.Clone();
    record.buffType = BuffType::EotApplyOn;
    record.showTriggerProgress = true;
    Modifier(TriggerEffectType::Kill, {3, 1, 2}); // every second one, for a second, not again for three
    Kill();
    EXPECT_EQ(Passes(1), ".");
    Kill();
    EXPECT_EQ(Passes(1), "#");
    const ModifiersEntity buff = contexts.modifiers.Find<EntityIdComponent>(modifier.Get<ModifierComponent>().buffId);
    EXPECT_EQ(buff.Get<TriggerParticipantsComponent>().participants[0].characterId, EntityId{7});
    Kill();
    Kill(); // too early
    EXPECT_EQ(Passes(2), "#.");
    EXPECT_NEAR(modifier.Get<TriggerProgressComponent>().progress, 2 / 3.f, 0.001);
    Kill();
    Kill();
    EXPECT_EQ(Passes(1), "#");

    record.triggerDamageTags.Clear(); // for no damage at all
    Modifier(TriggerEffectType::Kill);
    Kill();
    EXPECT_EQ(Passes(1), ".");
}

// They fall one pass after the other.
TEST_F(TriggersTest, AnswerEachVictimOfABullet) {
    record.triggerDamageTags = damage.tags.Clone();
    const auto countBuffs = [&](float duration) {
        Modifier(TriggerEffectType::Kill, {0, duration, 1});
        std::set<uint32_t> buffs;
        for (int victim = 0; victim < 3; victim++) {
            Kill();
            EXPECT_EQ(Passes(1), "#");
            buffs.insert(modifier.Get<ModifierComponent>().buffId.value);
        }
        return buffs.size();
    };
    EXPECT_EQ(countBuffs(0), 3);
    EXPECT_EQ(countBuffs(2), 1) << "What lasts goes on.";
    Modifier(TriggerEffectType::Kill, {0, 0, 1});
    Kill();
    EXPECT_EQ(Passes(1), "#");
    Pass(0); // as while the hero is down
    EXPECT_FALSE(modifier.Get<ModifierComponent>().isActive);
}

TEST_F(TriggersTest, EndWithTheirMaster) {
    Modifier(TriggerEffectType::Permanent);
    Passes(1);
    const ModifiersEntity buff = contexts.modifiers.Find<EntityIdComponent>(modifier.Get<ModifierComponent>().buffId);
    EXPECT_TRUE(buff);
    hero.Set<DeadComponent>(true);
    EXPECT_EQ(Passes(1), ".");
    EXPECT_FALSE(buff);
    hero.Destroy();
    EXPECT_EQ(Passes(1), ".");
}

// The error is told once; the match goes on.
TEST_F(TriggersTest, AWrongRecordCostsOnlyItsOwnBuff) {
    const Tests::ExpectedLog log{"buffParam1 for HealthRegen MUST be > 0"};
    record.buffType = BuffType::HealthRegen; // without an interval
    Modifier(TriggerEffectType::Permanent);
    EXPECT_EQ(Passes(3), "###");
    EXPECT_TRUE(contexts.modifiers.GetGroup<AllOf<BuffComponent>>().IsEmpty());
}

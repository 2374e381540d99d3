#include "Current/Tracked.h"

#include "Current/GameState.h"
#include "Records/GameConfig.h"
#include "Records/Heroes.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

struct TrackedStates : testing::Test, IStateChangeEventCollector {
    void OnStateChange(const Metagame::StateChange& change) override {
        static constexpr const char* kinds[] = {"+", "-", ""};
        changes.Add(kinds[change.kind] + String(change.element) + (change.id < 0 ? "" : std::to_string(change.id)) +
                    (change.property.empty() ? "" : ".") + change.property);
    }
    // What was reported since.
    String Changes() { return String::Join(" ", std::exchange(changes, {})); }

    HeroRef scout, medic;
    List<String> changes;
    std::shared_ptr<GameState> state = std::make_shared<GameState>(GameState::Create(DateTime::UnixEpoch));
    TrackedState tracked{state, *this};
    TrackedTable<HeroState> heroes{tracked};
};

} // namespace

TEST_F(TrackedStates, ReportWhatReallyChanges) {
    Tracked<HeroState> hero = heroes.Add();
    hero.Set(&HeroState::heroRef, &scout);
    hero.Set(&HeroState::levelIndex, 0);
    hero.Set(&HeroState::levelIndex, 3);
    EXPECT_EQ(Changes(), "+heroStateTable0 heroStateTable0.heroRef heroStateTable0.levelIndex");
    EXPECT_EQ(state->heroStateTable.items.Get(HeroId(0))->levelIndex, 3);

    Tracked<HeroesState> equipped(tracked);
    equipped.Set(&HeroesState::equippedHeroId, HeroId(0));
    equipped.Set(&HeroesState::equippedHeroId, HeroId(2));
    EXPECT_EQ(Changes(), "heroesState.equippedHeroId");

    // Rewards are the same when they are one object.
    Tracked<GameFlowState> flow(tracked);
    const auto rewards = std::make_shared<InventoryRewards>();
    flow.Set(&GameFlowState::lastMissionReward, rewards);
    flow.Set(&GameFlowState::lastMissionReward, rewards);
    flow.Set(&GameFlowState::lastMissionReward, std::make_shared<InventoryRewards>());
    EXPECT_EQ(Changes(), "gameFlowState.lastMissionReward gameFlowState.lastMissionReward");
}

TEST_F(TrackedStates, KeepUniqueValuesApart) {
    heroes.Add().Set(&HeroState::heroRef, &scout);
    Tracked<HeroState> second = heroes.Add();
    EXPECT_FALSE(heroes.Find(&HeroState::heroRef, nullptr));
    second.Set(&HeroState::heroRef, &medic);
    Changes();

    EXPECT_THROW(second.Set(&HeroState::heroRef, &scout), ArgumentException);
    EXPECT_EQ(Changes(), "");
    EXPECT_EQ(heroes.Get(&HeroState::heroRef, &medic), second);
    EXPECT_EQ(heroes.Get(&HeroState::heroRef, &scout).id(), HeroId(0));

    second.Set(&HeroState::heroRef, nullptr);
    EXPECT_THROW(heroes.Get(&HeroState::heroRef, &medic), KeyNotFoundException);
    heroes.Remove(HeroId(0));
    second.Set(&HeroState::heroRef, &scout);
    EXPECT_EQ(TrackedTable<HeroState>(TrackedState(state, *this)).Get(&HeroState::heroRef, &scout), second);

    heroes.Add();
    state->heroStateTable.items.Get(HeroId(2))->heroRef = &scout;
    EXPECT_THROW(TrackedState(state, *this), ArgumentException);
}

TEST_F(TrackedStates, FindOptionalValues) {
    TrackedTable<InquirerState> links(tracked);
    Tracked<InquirerState> link = links.Add();
    EXPECT_FALSE(links.Find(&InquirerState::tag, std::nullopt));
    link.Set(&InquirerState::tag, InquirerTags::Interview); // whose number is 0
    EXPECT_EQ(links.Find(&InquirerState::tag, InquirerTags::Interview), link);
    EXPECT_FALSE(links.Find(&InquirerState::tag, InquirerTags::Discord));
}

TEST_F(TrackedStates, LetRowsGo) {
    Tracked<HeroState> first = heroes.Add(), second = heroes.Add(), third = heroes.Add();
    first.Set(&HeroState::heroRef, &scout);
    heroes.Remove(first.id());
    EXPECT_THROW(heroes.Remove(first.id()), KeyNotFoundException);
    second.Set(&HeroState::heroRef, &scout);
    Changes();

    // A removed row belongs to the code that still holds it.
    EXPECT_EQ(first->heroRef, Ref<HeroRef>(&scout));
    first.Set(&HeroState::heroRef, nullptr);
    EXPECT_EQ(Changes(), "");
    EXPECT_EQ(heroes.Get(&HeroState::heroRef, &scout), second);

    // A new one takes its place, with an id of its own.
    EXPECT_EQ(heroes.Add().id(), HeroId(3));
    String order;
    for (const Tracked<HeroState> hero : heroes.All()) order = order + std::to_string(hero.id().id);
    EXPECT_EQ(order, "312");
}

TEST_F(TrackedStates, AreWalkedWhileTheyChange) {
    for (const bool isUnlocked : {true, false, true, true}) heroes.Add().Set(&HeroState::isUnlocked, isUnlocked);
    List<HeroId> walked;
    for (Tracked<HeroState> hero : heroes.Where(&HeroState::isUnlocked, true)) {
        walked.Add(hero.id());
        if (hero.id() == HeroId(0)) heroes.Remove(HeroId(2));
        heroes.Add().Set(&HeroState::isUnlocked, true);
    }
    EXPECT_EQ(walked.Count(), 2);
    EXPECT_EQ(walked.Last(), HeroId(3));
    EXPECT_THROW((void)Tracked<HeroState>()->levelIndex, NullReferenceException);
}

} // namespace Kvd::Test

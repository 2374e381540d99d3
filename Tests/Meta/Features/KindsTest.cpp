#include "Features/PlayedGame.h"
#include "Records/PlayerConditions.h"
#include "ServerOnly/ServerOnlyRules.h"

namespace Kvd::Test {

namespace {

// Every class of condition, task and item that static data can name has a rule.
class Kinds : public PlayedGame {
protected:
    // Uses an empty record of each most derived class. It may fail for its missing fields, but not with `complaint`.
    template<class Base>
    std::vector<std::string> FindWithoutRule(const char* complaint, const std::function<void(Ref<Base>)>& use) {
        std::vector<const Type*> kinds = AllTypes();
        std::erase_if(kinds, [](const Type* type) {
            return !type->Is(TypeOf<Base>()) || type->name.EndsWith("Stub");
        }); // those stand for removed records
        EXPECT_GT(kinds.size(), 10);
        std::vector<std::string> missing;
        for (const Type* kind : kinds) {
            if (std::ranges::count_if(kinds, [&](const Type* other) { return other->Is(*kind); }) > 1) continue;
            _records.push_back(kind->Create());
            try {
                use(static_cast<const Base*>(kind->Cast(_records.back().get(), TypeOf<Base>())));
            } catch (const Exception& error) {
                if (error.Message().Contains(complaint)) missing.push_back(kind->name.CString());
            }
        }
        std::ranges::sort(missing);
        return missing;
    }

private:
    std::vector<OwnedValue> _records; // kept, because rules cache answers by address
};

} // namespace

TEST_F(Kinds, OfConditionsHaveRules) {
    const auto missing =
        FindWithoutRule<ConditionRef>("No descriptor", [&](auto condition) { rules->conditionRules.IsMet(condition); });
    // Its score is supplied by the server that asks it.
    EXPECT_EQ(missing, std::vector<std::string>{"ScoreConditionRef"});
    ServerOnlyRules server(*rules);
    EXPECT_EQ(std::vector<std::string>(),
        FindWithoutRule<ConditionRef>("No descriptor", [&](auto condition) { server.IsMet(condition, 0); }));
}

TEST_F(Kinds, OfScoreConditionsCompareTheScoreThatTheServerGivesAlsoInsideOthers) {
    ScoreConditionRef good;
    good.score = 9;
    good.comparisonOperator = ComparisonOperator::GreaterThanOrEqual;
    InverseConditionRef bad;
    bad.condition = &good;

    ServerOnlyRules server(*rules);
    EXPECT_TRUE(server.IsMet(&good, 9));
    EXPECT_FALSE(server.IsMet(&good, 8));
    EXPECT_TRUE(server.IsMet(&bad, 8));
    EXPECT_FALSE(server.IsMet(&bad, 10));
}

TEST_F(Kinds, OfTasksHaveRules) {
    EXPECT_EQ(std::vector<std::string>(), FindWithoutRule<TaskRef>("No descriptor", [&](auto task) {
        rules->taskRules.IsCompleted(rules->taskRules.Start(task));
    }));
}

TEST_F(Kinds, OfItemsHaveRules) {
    const auto missing = FindWithoutRule<InventoryRef>(
        "Cannot find inventory operation descriptor", [&](auto item) { rules->inventory.CanTake(item, 1); });
    // These only describe what other records give.
    EXPECT_EQ(missing, (std::vector<std::string>{"AfkRewardRef", "EquipmentItemRef"}));
}

} // namespace Kvd::Test

#include "Core/MatchSystem.h"
#include "Core/SystemOrder.h"
#include "Rules/MetaFeature.h"
#include "Rules/RulesOrder.h"

#include <gtest/gtest.h>

TEST(Order, EveryNameHasItsClass) {
    using Names = std::span<const std::string_view>;
    for (const Names order :
        std::initializer_list<Names>{SystemOrder::Core, SystemOrder::PauseResistant, SystemOrder::FixedUpdate,
            SystemOrder::LateUpdate, SystemOrder::PauseResistantLateUpdate, SystemOrder::Clean})
        for (const std::string_view name : order) EXPECT_TRUE(MatchSystemEntry::Find(name)) << name;
    for (const Names order : std::initializer_list<Names>{RulesOrder::Start, RulesOrder::Update})
        for (const std::string_view name : order) EXPECT_TRUE(Kvd::Meta::FeatureEntry::Find(name)) << name;
}

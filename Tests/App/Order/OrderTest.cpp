#include "App/StillToCome.h"
#include "Core/MatchSystem.h"
#include "Core/SystemOrder.h"
#include "Rules/MetaFeature.h"
#include "Rules/RulesOrder.h"

#include <gtest/gtest.h>

#include <set>

TEST(Order, EveryNameHasItsClassOrIsListedAsStillToCome) {
    using Names = std::span<const std::string_view>;
    std::set<std::string_view> missing;
    for (const Names order :
        std::initializer_list<Names>{SystemOrder::Core, SystemOrder::PauseResistant, SystemOrder::FixedUpdate,
            SystemOrder::LateUpdate, SystemOrder::PauseResistantLateUpdate, SystemOrder::Clean})
        for (const std::string_view name : order)
            if (!MatchSystemEntry::Find(name)) missing.insert(name);
    for (const Names order : std::initializer_list<Names>{RulesOrder::Start, RulesOrder::Update})
        for (const std::string_view name : order)
            if (!Kvd::Meta::FeatureEntry::Find(name)) missing.insert(name);

    for (const std::string_view name : StillToCome)
        EXPECT_TRUE(missing.erase(name)) << name << " exists, or has no place: remove it from StillToCome.h";
    for (const std::string_view name : missing) ADD_FAILURE() << name << " has a place but no class";
}

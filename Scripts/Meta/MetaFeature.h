#pragma once
#include "Meta/MetaModel.h"
#include "Meta/PlayRules.h"

namespace Kvd::Meta {

// What the game knows of a feature.
struct FeatureEntry {
    struct Turns {
        IStartupRules* startup = nullptr;
        IUpdateRules* update = nullptr;
    };

    FeatureEntry(std::string_view rulesName, Turns (*makeRules)(PlayRules&), void (*makeModel)(MetaModel&));

    static const FeatureEntry* First();

    std::string_view rulesName;
    Turns (*makeRules)(PlayRules& rules);
    void (*makeModel)(MetaModel& meta); // or nullptr
    const FeatureEntry* next;
};

// Adds a feature to the game: its rules and, if players can do something, the model with their commands. It stands in
// the source of the rules, and nothing else needs to know them:
//
//     const MetaFeature<DailyBonusRules, DailyBonusModel> feature;
//
// Meta/RulesOrder.h says when the rules have their turn.
template<class Rules, class Model = void> struct MetaFeature : FeatureEntry {
    MetaFeature() : FeatureEntry(FullName<Rules>(), MakeRules, std::is_void_v<Model> ? nullptr : MakeModel) {}

private:
    static Turns MakeRules(PlayRules& all) {
        Rules& rules = all.Get<Rules>();
        Turns turns;
        if constexpr (std::derived_from<Rules, IStartupRules>) turns.startup = &rules;
        if constexpr (std::derived_from<Rules, IUpdateRules>) turns.update = &rules;
        return turns;
    }
    static void MakeModel(MetaModel& meta) {
        if constexpr (!std::is_void_v<Model>) meta.Get<Model>();
    }
};

} // namespace Kvd::Meta

using Kvd::Meta::MetaFeature;

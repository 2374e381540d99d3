#pragma once
#include "DI/Container.h"
#include "Meta/MetaModel.h"
#include "Meta/PlayRules.h"

namespace Kvd::Meta {

// What the game knows of a feature.
struct FeatureEntry {
    struct Turns {
        IStartupRules* startup = nullptr;
        IUpdateRules* update = nullptr;
    };

    FeatureEntry(
        std::string_view className, Turns (*makeRules)(PlayRules&), void (*bindModel)(Jub::DI::IScopeConfiguration&));

    static const FeatureEntry* First();

    std::string_view name; // of the class of its rules
    Turns (*makeRules)(PlayRules& rules);
    void (*bindModel)(Jub::DI::IScopeConfiguration& scope); // or nullptr
    const FeatureEntry* next;
};

// Lets services and view models ask the scope of a MetaModel for the models of all features.
struct MetaModelScopeConfigurator {
    static void Configure(Jub::DI::IScopeConfiguration& scope);
};

// Adds a feature to the game: its rules and, if players can do something, the model with their commands. It stands in
// the source of the rules, and nothing else needs to know them:
//
//     const MetaFeature<DailyBonusRules, DailyBonusModel> feature;
//
// Meta/RulesOrder.h says when the rules have their turn.
template<class Rules, class Model = void> struct MetaFeature : FeatureEntry {
    MetaFeature() : FeatureEntry(FullName<Rules>(), MakeRules, std::is_void_v<Model> ? nullptr : BindModel) {}

private:
    static Turns MakeRules(PlayRules& all) {
        Rules& rules = all.Get<Rules>();
        Turns turns;
        if constexpr (std::derived_from<Rules, IStartupRules>) turns.startup = &rules;
        if constexpr (std::derived_from<Rules, IUpdateRules>) turns.update = &rules;
        return turns;
    }
    static void BindModel(Jub::DI::IScopeConfiguration& scope) {
        if constexpr (!std::is_void_v<Model>)
            scope.Register<Model>([](Jub::DI::IScope& scope) {
                const auto meta = scope.Resolve<MetaModel>();
                return std::shared_ptr<Model>(meta, &meta->template Get<Model>());
            });
    }
};

} // namespace Kvd::Meta

using Kvd::Meta::MetaFeature;
using Kvd::Meta::MetaModelScopeConfigurator;

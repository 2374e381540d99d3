#pragma once
#include "DI/Container.h"
#include "Rules/MetaModel.h"
#include "Rules/PlayRules.h"
#include "Types/Registered.h"

namespace Kvd::Meta {

// A feature, registered by the class name of its rules.
struct FeatureEntry : Registered<FeatureEntry> {
    struct Turns {
        IStartupRules* startup = nullptr;
        IUpdateRules* update = nullptr;
    };

    FeatureEntry(
        std::string_view className, Turns (*makeRules)(PlayRules&), void (*bindModel)(Jub::DI::IScopeConfiguration&));

    Turns (*makeRules)(PlayRules& rules);
    void (*bindModel)(Jub::DI::IScopeConfiguration& scope); // or nullptr
};

// Binds the models of all features in the scope of a MetaModel.
struct MetaModelScopeConfigurator {
    static void Configure(Jub::DI::IScopeConfiguration& scope);
};

// Adds a feature to the game: its rules and, if players can do something, the model with their commands. It stands in
// the source of the rules, and nothing else needs to know them:
//
//     const MetaFeature<DailyBonusRules, DailyBonusModel> dailyBonusFeature;
//
// Rules/RulesOrder.h says when the rules have their turn.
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

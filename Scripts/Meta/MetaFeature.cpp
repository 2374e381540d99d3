/*
 * Links the features into a list as their objects are constructed, and lets those with a model
 * bind it to a scope.
 */
#include "Meta/MetaFeature.h"

namespace Kvd::Meta {

namespace {

// Null before the constructors in other sources run, whatever their order, as it is initialized
// with a constant.
const FeatureEntry* first = nullptr;

} // namespace

FeatureEntry::FeatureEntry(
    std::string_view className, Turns (*makeRules)(PlayRules&), void (*bindModel)(Jub::DI::IScopeConfiguration&))
    : name(ShortName(className)), makeRules(makeRules), bindModel(bindModel), next(std::exchange(first, this)) {}

const FeatureEntry* FeatureEntry::First() { return first; }

void MetaModelScopeConfigurator::Configure(Jub::DI::IScopeConfiguration& scope) {
    for (const FeatureEntry* feature = first; feature; feature = feature->next)
        if (feature->bindModel) feature->bindModel(scope);
}

} // namespace Kvd::Meta

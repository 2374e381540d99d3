#include "Rules/MetaFeature.h"

namespace Kvd::Meta {

FeatureEntry::FeatureEntry(
    std::string_view className, Turns (*makeRules)(PlayRules&), void (*bindModel)(Jub::DI::IScopeConfiguration&))
    : Registered(String(ShortName(className))), makeRules(makeRules), bindModel(bindModel) {}

void MetaModelScopeConfigurator::Configure(Jub::DI::IScopeConfiguration& scope) {
    for (const FeatureEntry* feature : FeatureEntry::All())
        if (feature->bindModel) feature->bindModel(scope);
}

} // namespace Kvd::Meta

#include "Meta/MetaFeature.h"

namespace Kvd::Meta {

namespace {

const FeatureEntry* first = nullptr;

} // namespace

FeatureEntry::FeatureEntry(std::string_view rulesName, Turns (*makeRules)(PlayRules&), void (*makeModel)(MetaModel&))
    : rulesName(rulesName), makeRules(makeRules), makeModel(makeModel), next(std::exchange(first, this)) {}

const FeatureEntry* FeatureEntry::First() { return first; }

} // namespace Kvd::Meta

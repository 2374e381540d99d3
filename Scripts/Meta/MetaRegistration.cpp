/*
 * Links registrations into a list as they are constructed; RegisterAll then calls them on a scope,
 * the last constructed first.
 */
#include "Meta/MetaRegistration.h"

namespace Kvd::Meta {

static const MetaRegistration* first = nullptr;

MetaRegistration::MetaRegistration(Register call) : _call(call), _next(std::exchange(first, this)) {}

void MetaRegistration::RegisterAll(Jub::DI::IScopeConfiguration& scope) {
    for (const MetaRegistration* entry = first; entry; entry = entry->_next) entry->_call(scope);
}

} // namespace Kvd::Meta

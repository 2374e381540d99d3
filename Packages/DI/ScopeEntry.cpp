#include "DI/ScopeEntry.h"

namespace Jub::DI {

IRegistrationFluid& UniqueRegistrations::RegisterDynamic(
    const ServiceType& type, std::string_view key, ServiceFactory factory) {
    const auto [first, isNew] = _locations.emplace(std::pair(&type, std::string(key)), location);
    if (!isNew)
        throw InvalidOperationException(
            String(type.name) + " is registered twice: at " + first->second + " and at " + location + ".");
    return _scope.RegisterDynamic(type, key, std::move(factory));
}

} // namespace Jub::DI

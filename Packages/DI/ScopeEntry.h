#pragma once
#include "DI/Container.h"
#include "Types/Registered.h"

namespace Jub::DI {

// Forwards registrations to a scope, and throws when one has the type and key of an earlier one.
class UniqueRegistrations final : public IScopeConfiguration {
public:
    explicit UniqueRegistrations(IScopeConfiguration& scope) : _scope(scope) {}

    IRegistrationFluid& RegisterDynamic(const ServiceType& type, std::string_view key, ServiceFactory factory) override;

    String location; // of the code that is registering, for the error

private:
    IScopeConfiguration& _scope;
    std::map<std::pair<const ServiceType*, std::string>, String> _locations;
};

// A static object that adds services to one kind of scope, which the tag names.
template<class Tag> class ScopeEntry : public Registered<ScopeEntry<Tag>> {
public:
    using Register = void (*)(IScopeConfiguration& scope);

    explicit ScopeEntry(Register call, std::source_location location = std::source_location::current())
        : Registered<ScopeEntry>(location), _call(call) {}

    // Runs all of them. Throws when two bind the same type and key, since their order means nothing.
    static void RegisterAll(IScopeConfiguration& scope) {
        UniqueRegistrations unique(scope);
        for (const ScopeEntry* entry : ScopeEntry::All()) {
            unique.location = entry->name;
            entry->_call(unique);
        }
    }

private:
    Register _call;
};

} // namespace Jub::DI

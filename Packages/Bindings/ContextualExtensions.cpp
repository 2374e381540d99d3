#include "Bindings/ContextualExtensions.h"

#include "Mvvm/IStandIn.h"

namespace Kvd::Mvvm::ContextualExtensions {

namespace {

struct Extension {
    TypeFunction target, type;
    Make make;
};

std::vector<Extension>& Extensions() {
    static std::vector<Extension> extensions;
    return extensions;
}

} // namespace

void Register(TypeFunction target, TypeFunction extension, Make make) {
    Extensions().push_back({target, extension, make});
}

BindingSource Extend(const BindingSource& source, const String& name, const BindingContext& context) {
    for (const Extension& extension : Extensions())
        if (extension.type().fullName == name && source.type().Is(extension.target()))
            return source.standIn() ? source.standIn()->As(extension.type()) : extension.make(source, context);
    throw KeyNotFoundException("Extension type is not found " + name);
}

} // namespace Kvd::Mvvm::ContextualExtensions

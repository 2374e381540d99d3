#include "Mvvm/BindingContext.h"

namespace Kvd::Mvvm {

std::shared_ptr<void> BindingContext::Find(const char* type) const {
    if (const auto* service = _services.Find(type)) return *service;
    if (const auto* make = _factories.Find(type)) {
        std::shared_ptr<void> made = (*make)();
        return _services.Set(type, std::move(made));
    }
    return _parent ? _parent->Find(type) : nullptr;
}

} // namespace Kvd::Mvvm

#pragma once
#include "Bindings/ViewBinder.h"

namespace Kvd::Features::Common::Presentation {

// A view model that locks the screen for a while, such as during a purchase.
struct IScreenLockerViewModel {
    virtual ~IScreenLockerViewModel() = default;
    virtual bool isScreenLocked() const = 0;
    virtual void ActivateScreenLocker() = 0;
    virtual void DeactivateScreenLocker() = 0;
};
DESCRIBED(IScreenLockerViewModel)

// Lifts that lock when its view is unbound, so that a view that goes early can't leave the screen locked.
class ScreenLockerDeactivateOnUnbindView final : public Component, public Mvvm::IBindable<IScreenLockerViewModel> {
    Mvvm::BindingHandle Bind(std::shared_ptr<IScreenLockerViewModel> viewModel, const Mvvm::BindingContext&) override;
};
DESCRIBED(ScreenLockerDeactivateOnUnbindView)

} // namespace Kvd::Features::Common::Presentation

using Kvd::Features::Common::Presentation::IScreenLockerViewModel;

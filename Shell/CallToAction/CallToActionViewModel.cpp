#include "Shell/CallToAction/CallToActionViewModel.h"

#include "DI/OwnScope.h"
#include "Rules/MetaScopeEntry.h"
#include "Types/Describe.h"

namespace Kvd::Features::CallToAction::Presentation {

DESCRIBE(ICallToActionViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(CanPerform, callToActionRef) ACTIONS(Perform) IMMUTABLE(callToActionRef))

// Stands for no action.
struct VoidCallToActionViewModel final : ICallToActionViewModel {
    explicit VoidCallToActionViewModel(Ref<VoidCallToActionRef> record) : voidCallToActionRef(record) {}

    int32_t version() const override { return 0; }
    bool CanPerform() const override { return false; }
    void Perform() override {}
    Ref<CallToActionRef> callToActionRef() const override { return voidCallToActionRef; }

    const Ref<VoidCallToActionRef> voidCallToActionRef;
};
DESCRIBED(VoidCallToActionViewModel)
DESCRIBE(VoidCallToActionViewModel, BASE(ICallToActionViewModel))

static const PerformsAction<VoidCallToActionRef, VoidCallToActionViewModel> voidCallToAction;

static std::shared_ptr<ICallToActionViewModel> MakeCallToAction(OwnScope scope, Ref<CallToActionRef> record) {
    for (const CallToActionEntry* entry : CallToActionEntry::All())
        if (entry->record() == TypeOf(*record))
            return std::shared_ptr<ICallToActionViewModel>(entry->make(*scope, record));
    throw ArgumentException("No view model performs a " + TypeOf(*record).name + ".", "source");
}

static const MetaScopeEntry callToActionRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<ICallToActionViewModelFactory>([](Jub::DI::IScope& services) {
        return ICallToActionViewModelFactory(std::bind_front(MakeCallToAction, OwnScope(services)));
    });
});

} // namespace Kvd::Features::CallToAction::Presentation

#pragma once
#include "Advertising/InterstitialAdModel.h"
#include "Mvvm/ViewModelCollection.h"
#include "Screens/Advertising/AdPlacementStatusViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Advertising::Presentation {

// Explains tracking before the platform asks for its permission. Closing it declines.
class IdfaTrackingRequestWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    Ibo::UI::DialogsStack dialogsStack() const override { return _stack; }

    bool isTrackingAllowed() const { return _isTrackingAllowed; }
    void AllowTracking() {
        _isTrackingAllowed = true;
        Close();
    }

private:
    // A purchase has locked the screens below this stack.
    const Ibo::UI::DialogsStack _stack = Ibo::UI::DialogsStack::screenLocker;
    bool _isTrackingAllowed = false;
};
DESCRIBED(IdfaTrackingRequestWindowViewModel)

// Shows developers every rewarded placement with its status.
class AdPlacementStatusWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    AdPlacementStatusWindowViewModel(std::shared_ptr<AdPlacementStatusViewModelFactory> makeRow,
        std::shared_ptr<IAdShowModel> ads, std::shared_ptr<MetaModel> meta);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }

    const std::shared_ptr<Mvvm::ViewModelCollection<std::shared_ptr<AdPlacementStatusViewModel>>> placements;
};
DESCRIBED(AdPlacementStatusWindowViewModel)

class InterstitialPlacementViewModel final : public Mvvm::IVersioned {
public:
    InterstitialPlacementViewModel(InterstitialAdId id, std::shared_ptr<InterstitialAdModel> model)
        : interstitialAdId(id), rootContext(std::move(model)) {}

    int32_t version() const override { return rootContext->version(); }
    Ref<InterstitialPlacementRef> placementRef() const { return rootContext->rules.GetPlacementRef(interstitialAdId); }
    String label() const { return placementRef()->name.value(); }
    bool isOnCooldown() const { return rootContext->rules.IsOnCooldown(interstitialAdId); }
    bool isTriggered() const { return rootContext->rules.IsTriggered(interstitialAdId); }

    const InterstitialAdId interstitialAdId;
    const std::shared_ptr<InterstitialAdModel> rootContext;
};
DESCRIBED(InterstitialPlacementViewModel)

// Shows developers every interstitial placement with its trigger and cooldown.
class InterstitialPlacementStatusViewModel final : public Ibo::UI::RootDialog<> {
public:
    explicit InterstitialPlacementStatusViewModel(std::shared_ptr<InterstitialAdModel> model);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }

    const std::shared_ptr<Mvvm::ViewModelCollection<std::shared_ptr<InterstitialPlacementViewModel>>> interstitials;
};
DESCRIBED(InterstitialPlacementStatusViewModel)

struct ShowAdPlacementStatusWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};
struct ShowInterstitialPlacementStatusWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Advertising::Presentation

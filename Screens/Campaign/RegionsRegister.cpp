#include "Rules/MetaScopeEntry.h"
#include "Screens/Campaign/CampaignsScreenViewModel.h"
#include "Screens/Campaign/HardLockWindowViewModel.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::Feature::Regions::Presentation {

using Ibo::UI::Root::IRootViewModel;

// The goals of one region.
struct RegionConditionsScreenViewModel final : Ibo::UI::RootDialog<> {
    RegionConditionsScreenViewModel(Ref<RegionRef> regionRef, std::shared_ptr<RegionViewModelFactory> makeRegion)
        : region((*makeRegion)(regionRef)) {}
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }

    const std::shared_ptr<RegionViewModel> region;
};
DESCRIBED(RegionConditionsScreenViewModel)
DESCRIBE(
    RegionConditionsScreenViewModel, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(region) ACTIONS(Close))

namespace {

// Keeps at most one map open.
class CampaignsScreenViewModelsProvider final : public IDisposable {
public:
    explicit CampaignsScreenViewModelsProvider(OwnScope scope) : _scope(scope) {}
    void Dispose() override { _lifetime.Cancel(); }

    void ShowCampaigns(Ref<RegionRef> region) {
        const auto screen = ShowCampaignsScreen();
        if (region) screen->SelectRegion(region);
    }
    void ShowCampaignActRewardBox(Ref<CampaignActRewardBoxRef> box) { ShowCampaignsScreen()->SelectBox(box); }

private:
    std::shared_ptr<CampaignsScreenViewModel> ShowCampaignsScreen() {
        if (const auto open = _screen.lock(); open && !open->closeRequested() && !_showing->IsCompleted()) return open;
        const std::shared_ptr<CampaignsScreenViewModel> screen(Jub::DI::Construct<CampaignsScreenViewModel>(*_scope));
        _screen = screen;
        _showing = _scope->Resolve<IRootViewModel>()->ShowDialog(screen, false, _lifetime.Token());
        return screen;
    }

    const OwnScope _scope;
    CancellationSource _lifetime;
    std::weak_ptr<CampaignsScreenViewModel> _screen;
    std::optional<Async<>> _showing;
};

Async<bool> ShowHardLockWindow(OwnScope scope, Ref<RegionRef> region, CancellationToken token) {
    const std::shared_ptr<HardLockWindowViewModel> window(Jub::DI::Construct<HardLockWindowViewModel>(*scope, region));
    co_await scope->Resolve<IRootViewModel>()->ShowDialog(window, true, token);
    co_return window->closeReason != HardLockWindowViewModel::CloseReason::PlayButton || window->region->isBlocked();
}

const MetaScopeEntry regionsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    using Provider = CampaignsScreenViewModelsProvider;
    scope.BindFactory<RegionViewModelFactory, RegionViewModel>();
    scope.Bind<Provider>();
    scope.Register<ShowCampaigns>([](Jub::DI::IScope& services) {
        return ShowCampaigns(std::bind_front(&Provider::ShowCampaigns, services.Resolve<Provider>()));
    });
    scope.Register<ShowCampaignActRewardBox>([](Jub::DI::IScope& services) {
        return ShowCampaignActRewardBox(
            std::bind_front(&Provider::ShowCampaignActRewardBox, services.Resolve<Provider>()));
    });
    scope.Register<ShowHardLock>([](Jub::DI::IScope& services) {
        return ShowHardLock(std::bind_front(ShowHardLockWindow, OwnScope(services)));
    });
    BindWindow<ShowRegionConditionsScreen, RegionConditionsScreenViewModel>(scope, Ibo::UI::Root::Background::Blurred);
});

} // namespace

} // namespace Kvd::Feature::Regions::Presentation

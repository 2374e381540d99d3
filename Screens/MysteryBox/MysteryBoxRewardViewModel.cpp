#include "Screens/MysteryBox/MysteryBoxRewardViewModel.h"

#include "Diagnostics/Log.h"
#include "Rules/MetaScopeEntry.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Features::MysteryBox {

DESCRIBE(MysteryBoxRewardViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel)
        PROPERTIES(singleRewardPresentationViewModel, allRewardsPresentationContainer, isSingleRewardPresentationMode)
            ACTIONS(AnimationCallbackOnStartPresentation, OnCloseButton))

namespace {

// Disposing it closes the windows that it has opened.
class MysteryBoxRewardWindowProvider final : public IDisposable {
public:
    explicit MysteryBoxRewardWindowProvider(OwnScope scope) : _scope(scope) {}
    void Dispose() override { _lifetime.Cancel(); }

    Async<RewardWindowClosedResult> Show(const InventoryGiveReport& report, Ref<StorePrefabRef> box) const {
        const auto window = std::make_shared<MysteryBoxRewardViewModel>(report, box, _scope);
        _scope->Resolve<Ibo::UI::Root::IRootViewModel>()->ShowDialog(window, true, _lifetime.Token()).Detach();
        return window->closedReason();
    }

private:
    const OwnScope _scope;
    CancellationSource _lifetime;
};

const MetaScopeEntry mysteryBoxRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<MysteryBoxRewardWindowProvider>();
    scope.Share<ShowMysteryBoxRewardWindow>([](Jub::DI::IScope& services) {
        return ShowMysteryBoxRewardWindow(
            std::bind_front(&MysteryBoxRewardWindowProvider::Show, services.Resolve<MysteryBoxRewardWindowProvider>()));
    });
});

} // namespace

MysteryBoxRewardViewModel::MysteryBoxRewardViewModel(
    const InventoryGiveReport& report, Ref<StorePrefabRef> box, OwnScope scope)
    : singleRewardPresentationViewModel(
          Jub::DI::Construct<MysteryBoxSingleRewardPresentationViewModel>(*scope, report, box)),
      allRewardsPresentationContainer(Jub::DI::Construct<MysteryBoxAllRewardsPresentationViewModel>(*scope, report)) {}

Async<> MysteryBoxRewardViewModel::Present() {
    try {
        co_await singleRewardPresentationViewModel->StartPresentation(_presentation.Token());
        isSingleRewardPresentationMode = false;
        co_await allRewardsPresentationContainer->StartPresentation(_presentation.Token());
        Close(RewardWindowClosedResult::ClaimedByUser);
    } catch (const OperationCanceledException&) {
        // The window was closed meanwhile.
    } catch (const Exception&) {
        LOG(Error, ErrorTextWithTrace(std::current_exception()));
    }
}

void MysteryBoxRewardViewModel::Close(RewardWindowClosedResult reason) {
    RootDialog::Close();
    _closedReason.SetResult(reason);
}

void MysteryBoxRewardViewModel::SetClosed() {
    RootDialog::SetClosed();
    _presentation.Cancel();
}

} // namespace Kvd::Features::MysteryBox

#pragma once
#include "Dlc/DlcMetaFactoryAsync.h"
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::DLC {

// Downloads a gate while the player does something else. Failures are ignored here, as the hints about downloads report
// them.
Async<> DownloadInBackground(
    std::shared_ptr<IDlcGateAssetManager> manager, Ref<DlcGateRef> gate, CancellationToken token);

// Asks whether a gate of this size may be downloaded.
class DlcConfirmationDialogViewModel : public Ibo::UI::RootDialog<> {
public:
    explicit DlcConfirmationDialogViewModel(String size) : localizedGateSize(std::move(size)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::loadingScreen; }
    DlcConfirmationResult GetResult() const { return _result; }
    void OnClickYes() { Answer(DlcConfirmationResult::Confirmed); }
    void OnClickNo() { Answer(DlcConfirmationResult::No); }

    const String localizedGateSize;

private:
    void Answer(DlcConfirmationResult result) {
        _result = result;
        Close();
    }

    DlcConfirmationResult _result = DlcConfirmationResult::Unknown;
};
DESCRIBED(DlcConfirmationDialogViewModel)

// Asks to download an update before the game starts, where the only answer is yes.
struct DlcStartupUpdateDialogViewModel final : DlcConfirmationDialogViewModel, Ibo::UI::ICustomBackButtonHandler {
    using DlcConfirmationDialogViewModel::DlcConfirmationDialogViewModel;

    bool OnBackButtonPressed() override { return true; }
};
DESCRIBED(DlcStartupUpdateDialogViewModel)

// Shows a running download, and closes when it is done.
class DlcDownloadingDialogViewModel : public Ibo::UI::RootDialog<> {
public:
    DlcDownloadingDialogViewModel(Ref<DlcGateRef> gateRef, const DlcGateViewModelFactory& makeGate)
        : gate(makeGate(gateRef)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
    bool closeRequested() const override { return RootDialog::closeRequested() || gate->IsDownloaded(); }
    // Changes twice a second.
    float progress() const;

    const std::shared_ptr<DlcGateViewModel> gate;

private:
    mutable float _progress = 0;
    mutable double _nextUpdate = 0; // in unscaled seconds
};
DESCRIBED(DlcDownloadingDialogViewModel)

// Offers to download a gate that the game can't go on without. Closing it cancels the download.
class DlcDownloadingGateWindowViewModel final : public DlcDownloadingDialogViewModel {
public:
    DlcDownloadingGateWindowViewModel(Ref<DlcGateRef> gateRef, const DlcGateViewModelFactory& makeGate,
        std::shared_ptr<IDlcGateAssetManager> manager, CancellationToken token)
        : DlcDownloadingDialogViewModel(gateRef, makeGate), _gateRef(gateRef), _manager(std::move(manager)),
          _open{token} {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::loadingScreen; }
    bool loading() const { return gate->IsDownloading(); }
    void OnConfirmClick() {
        if (!loading() && !_open.IsCancellationRequested())
            DownloadInBackground(_manager, _gateRef, _open.Token()).Detach();
    }
    void Close() override {
        RootDialog::Close();
        _open.Cancel();
    }

private:
    Ref<DlcGateRef> _gateRef;
    std::shared_ptr<IDlcGateAssetManager> _manager;
    CancellationSource _open;
};
DESCRIBED(DlcDownloadingGateWindowViewModel)

struct DlcShowConfirmationDialog
    : std::function<Async<DlcConfirmationResult>(Ref<DlcGateRef> gate, CancellationToken token)> {
    using function::function;
};
struct DlcShowDownloadingDialog : std::function<Async<>(Ref<DlcGateRef> gate, CancellationToken token)> {
    using function::function;
};
// Shows the window unless the gate is downloaded, and then loads the gate.
struct DlcShowDownloadingGateDialog : std::function<Async<>(Ref<DlcGateRef> gate, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Features::DLC

#include "Screens/Dlc/DlcGatePreparationFlow.h"

namespace Kvd::Features::DLC {

Async<DclGateStatus> DlcGatePreparationFlow::PrepareGateAsync(Ref<DlcGateRef> gate) {
    const CancellationToken token = _lifetime.Token();
    if (_manager->IsDownloading(gate)) {
        _showDownloading(gate, token).Detach();
        co_return DclGateStatus::Downloading;
    }
    if (_manager->IsDownloaded(gate)) {
        co_await _manager->LoadAsync(gate, token);
        co_return DclGateStatus::Ready;
    }
    if (gate->confirmationDialog && co_await _showConfirmation(gate, token) == DlcConfirmationResult::No)
        co_return DclGateStatus::NotDownloaded;
    token.ThrowIfCancellationRequested();
    _showHint(_config->lidDownloadingStarted);
    co_await DownloadInBackground(_manager, gate, token);
    token.ThrowIfCancellationRequested();
    co_return _manager->IsDownloaded(gate) ? DclGateStatus::Downloaded : DclGateStatus::NotDownloaded;
}

} // namespace Kvd::Features::DLC

#pragma once
#include "Records/GameConfig.h"
#include "Screens/Dlc/DlcDialogs.h"
#include "Shell/Common/Hints.h"

namespace Kvd::Features::DLC {

// What happens when the player presses something that lies behind a gate.
class DlcGatePreparationFlow final : public IDisposable, public std::enable_shared_from_this<DlcGatePreparationFlow> {
public:
    DlcGatePreparationFlow(std::shared_ptr<IDlcGateAssetManager> manager, DlcShowDownloadingDialog showDownloading,
        DlcShowConfirmationDialog showConfirmation, ShowLocalizedTextHint showHint, Ref<GameConfigRef> config)
        : _manager(std::move(manager)), _showDownloading(std::move(showDownloading)),
          _showConfirmation(std::move(showConfirmation)), _showHint(std::move(showHint)), _config(config->dlcConfig) {}
    void Dispose() override { _lifetime.Cancel(); }

    // A gate that was just downloaded is loaded by the next call.
    Async<DclGateStatus> PrepareGateAsync(Ref<DlcGateRef> gate);

private:
    std::shared_ptr<IDlcGateAssetManager> _manager;
    DlcShowDownloadingDialog _showDownloading;
    DlcShowConfirmationDialog _showConfirmation;
    ShowLocalizedTextHint _showHint;
    Ref<DlcConfigRef> _config;
    CancellationSource _lifetime;
};

} // namespace Kvd::Features::DLC

#pragma once
#include "Environment/SkipConstants.h"
#include "Environment/SystemCalls.h"
#include "Server/NewTransport/MetaMaintenanceService.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/GenericWindow/GenericWindowViewModel.h"

namespace Kvd::Ibo {

using Features::Maintenance::Runtime::MaintenanceException;

// The picture of the maintenance window. Ten taps on it let a tester skip the maintenance until the program ends.
class MaintenanceContentViewModel final : public GenericWindow::Presentation::IGenericWindowElementViewModel {
public:
    explicit MaintenanceContentViewModel(std::shared_ptr<SkipConstants> skip) : _skip(std::move(skip)) {}

    void Tap() {
        if (++_taps == 10) OnSecretSequenceCompleted();
    }
    void OnSecretSequenceCompleted() { _skip->shouldSkipMaintenance = true; }

private:
    std::shared_ptr<SkipConstants> _skip;
    int32_t _taps = 0;
};
DESCRIBED(MaintenanceContentViewModel)

// Tells the player that the backend is under maintenance, or that the game must be updated.
class RootMaintenanceProcessor final {
public:
    RootMaintenanceProcessor(std::shared_ptr<UI::Root::IRootViewModel> root, DoSoftRestart restart,
        std::shared_ptr<ILocalization> localization, std::shared_ptr<SkipConstants> skip, OpenUrl openUrl)
        : _root(std::move(root)), _restart(std::move(restart)), _localization(std::move(localization)),
          _skip(std::move(skip)), _openUrl(std::move(openUrl)) {}

    void ProcessMaintenanceException(const MaintenanceException& error) const;

    String announcement; // what the backend has published; for a refusal that gives no reason

private:
    std::shared_ptr<UI::Root::IRootViewModel> _root;
    DoSoftRestart _restart;
    std::shared_ptr<ILocalization> _localization;
    std::shared_ptr<SkipConstants> _skip;
    OpenUrl _openUrl;
};
using IRootMaintenanceProcessor = RootMaintenanceProcessor;

} // namespace Kvd::Ibo

#include "Screens/HordeEvent/HordeEventStartPopup.h"

namespace Kvd::Features::HordeEvent::Presentation {

DESCRIBE(HordeEventStartPopup, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(
                                   eventViewModel, gateViewModel) ACTIONS(GoToHordeEventWindow, DownloadContent))

void HordeEventStartPopup::GoToHordeEventWindow() {
    _showWindow(HordeEventWindowTab::Main).Detach();
    Close();
}

Async<> HordeEventStartPopup::Download() {
    if (gateViewModel->IsDownloading()) co_return;
    _versionInternal++;
    const DLC::DclGateStatus status = co_await gateViewModel->PrepareGateAsync();
    _versionInternal++;
    if (status >= DLC::DclGateStatus::Downloaded && !closeRequested()) GoToHordeEventWindow();
}

} // namespace Kvd::Features::HordeEvent::Presentation

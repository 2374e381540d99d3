#pragma once
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Screens/HordeEvent/HordeEventViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"

namespace Kvd::Features::HordeEvent::Presentation {

// Announces an event that has started. It closes by itself when the event's period ends.
class HordeEventStartPopup final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    HordeEventStartPopup(HordeEventId id, const HordeEventViewModelFactory& makeEvent, ShowHordeEventWindow showWindow,
        const DlcGateViewModelFactory& makeGate)
        : eventViewModel(makeEvent(id)), gateViewModel(makeGate(eventViewModel->eventRef->dlcGate)),
          _showWindow(std::move(showWindow)) {}

    int32_t version() const override { return eventViewModel->version() + _versionInternal; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override {
        return RootDialog::closeRequested() || !eventViewModel->exists() || eventViewModel->isInLastCallState();
    }

    void GoToHordeEventWindow();
    // Goes to the window after the download, unless the popup was closed meanwhile.
    void DownloadContent() { Download().Detach(); }
    TaskScope& GetTaskScope() const { return _tasks; }

    const std::shared_ptr<HordeEventViewModel> eventViewModel;
    const std::shared_ptr<IDlcGateViewModel> gateViewModel;

private:
    Async<> Download();

    ShowHordeEventWindow _showWindow;
    int32_t _versionInternal = 0;
    mutable TaskScope _tasks;
};
DESCRIBED(HordeEventStartPopup)

} // namespace Kvd::Features::HordeEvent::Presentation

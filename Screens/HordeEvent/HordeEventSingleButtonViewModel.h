#pragma once
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Screens/HordeEvent/HordeEventUIModel.h"
#include "Screens/HordeEvent/HordeEventViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"

namespace Kvd::Features::HordeEvent::Presentation {

// The button of one running event.
class HordeEventSingleButtonViewModel final : public Mvvm::IVersioned {
public:
    HordeEventSingleButtonViewModel(HordeEventId id, const HordeEventViewModelFactory& makeEvent,
        const HordeEventBadgesViewModelFactory& makeBadges, const DlcGateViewModelFactory& makeGate)
        : hordeEventViewModel(makeEvent(id)), hordeEventBadgesViewModel(makeBadges(id)),
          gateViewModel(makeGate(hordeEventViewModel->eventRef->dlcGate)) {}

    int32_t version() const override { return hordeEventViewModel->version() + _versionInternal; }
    void DownloadContent();

    const std::shared_ptr<HordeEventViewModel> hordeEventViewModel;
    const std::shared_ptr<HordeEventBadgesViewModel> hordeEventBadgesViewModel;
    const std::shared_ptr<IDlcGateViewModel> gateViewModel;

private:
    int32_t _versionInternal = 0;
};
DESCRIBED(HordeEventSingleButtonViewModel)

using HordeEventSingleButtonViewModelFactory = ViewModelFactory<HordeEventSingleButtonViewModel, HordeEventId>;

// The event's place on the landing screen, which is empty while no event runs.
class LandingHordeEventViewModel final : public Mvvm::IVersioned {
public:
    LandingHordeEventViewModel(std::shared_ptr<HordeEventModel> model,
        HordeEventSingleButtonViewModelFactory makeButton, ShowHordeEventWindow showWindow);

    int32_t version() const override { return _model->version(); }

    std::shared_ptr<HordeEventSingleButtonViewModel> hordeEventButton() const { return _button.value(); }
    void ShowHordeEvent() const { _showWindow(HordeEventWindowTab::Main).Detach(); }

private:
    std::shared_ptr<HordeEventModel> _model;
    ShowHordeEventWindow _showWindow;
    const CachedChild<HordeEventSingleButtonViewModel> _button;
};
DESCRIBED(LandingHordeEventViewModel)

} // namespace Kvd::Features::HordeEvent::Presentation

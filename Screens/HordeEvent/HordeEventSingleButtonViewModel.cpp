#include "Screens/HordeEvent/HordeEventSingleButtonViewModel.h"

#include "Screens/LiveEvents/FirstOf.h"

namespace Kvd::Features::HordeEvent::Presentation {

DESCRIBE(HordeEventSingleButtonViewModel, BASE(Mvvm::IVersioned) PROPERTIES(hordeEventViewModel,
                                              hordeEventBadgesViewModel, gateViewModel) ACTIONS(DownloadContent))
DESCRIBE(LandingHordeEventViewModel, BASE(Mvvm::IVersioned) PROPERTIES(hordeEventButton) ACTIONS(ShowHordeEvent))

void HordeEventSingleButtonViewModel::DownloadContent() {
    if (gateViewModel->IsDownloading()) return;
    gateViewModel->PrepareGateAsync().Detach();
    _versionInternal++;
}

LandingHordeEventViewModel::LandingHordeEventViewModel(std::shared_ptr<HordeEventModel> model,
    HordeEventSingleButtonViewModelFactory makeButton, ShowHordeEventWindow showWindow)
    : _model(std::move(model)), _showWindow(std::move(showWindow)), _button([this] {
          return FirstOf(_model->rules.GetActiveEvents());
      }, [make = std::move(makeButton)](std::optional<HordeEventId> id) { return id ? make(*id) : nullptr; }, _model) {}

} // namespace Kvd::Features::HordeEvent::Presentation

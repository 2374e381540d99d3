#include "Screens/Trials/TrialsButtonViewModel.h"

#include "Records/GameConfig.h"

namespace Kvd::Features::Trials::Presentation {

DESCRIBE(TrialsButtonViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isFeatureAvailable, badgeVisible, currentChapter, gateViewModel, showWindow))

TrialsButtonViewModel::TrialsButtonViewModel(std::shared_ptr<TrialsModel> model, std::shared_ptr<TrialsUIModel> uiModel,
    const DlcGateViewModelFactory& makeGate, NavigateToTrialsWindow navigate, TrialsChapterViewModelFactory makeChapter,
    ShowLocalizedTextHint showHint, Ref<GameConfigRef> config)
    : gateViewModel(makeGate(config->trialsFeatureConfig->dlcGate)),
      showWindow(std::make_shared<Mvvm::Command>([this] { ShowWindow().Detach(); })), _model(std::move(model)),
      _uiModel(std::move(uiModel)), _navigate(std::move(navigate)), _showHint(std::move(showHint)),
      _config(config->trialsFeatureConfig), _chapters(MakeViewModels<TrialsChapterViewModel>([this] {
          return _model->rules.GetActiveChapters();
      }, [make = std::move(makeChapter)](TrialsChapterId id) { return make(id, nullptr); }, _model)) {}

Async<> TrialsButtonViewModel::ShowWindow() const {
    if (!isFeatureAvailable()) co_return _showHint(_config->lidFeatureLocked);
    if (co_await gateViewModel->PrepareGateAsync() == DLC::DclGateStatus::Ready) co_await _navigate(std::nullopt, {});
}

} // namespace Kvd::Features::Trials::Presentation

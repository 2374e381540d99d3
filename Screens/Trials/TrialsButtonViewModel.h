#pragma once
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Screens/Trials/TrialsChapterViewModel.h"
#include "Shell/Common/Hints.h"

#include <ranges>

namespace Kvd::Features::Trials::Presentation {

// The landing screen's button that opens the trials.
class TrialsButtonViewModel final : public Mvvm::IVersioned {
public:
    TrialsButtonViewModel(std::shared_ptr<TrialsModel> model, std::shared_ptr<TrialsUIModel> uiModel,
        const DlcGateViewModelFactory& makeGate, NavigateToTrialsWindow navigate,
        TrialsChapterViewModelFactory makeChapter, ShowLocalizedTextHint showHint, Ref<GameConfigRef> config);

    int32_t version() const override { return _model->version(); }

    bool isFeatureAvailable() const { return _model->rules.IsFeatureAvailable(); }
    bool badgeVisible() const { return _uiModel->isBadgeVisible(); }
    // Returns the last chapter that is unlocked, or none.
    std::shared_ptr<TrialsChapterViewModel> currentChapter() const {
        return FindViewModel(*_chapters | std::views::reverse, std::not_fn(&TrialsChapterViewModel::isChapterLocked));
    }

    TaskScope& GetTaskScope() const { return _tasks; }

    const std::shared_ptr<IDlcGateViewModel> gateViewModel;
    const std::shared_ptr<Mvvm::ICommand> showWindow;

private:
    Async<> ShowWindow() const;

    std::shared_ptr<TrialsModel> _model;
    std::shared_ptr<TrialsUIModel> _uiModel;
    NavigateToTrialsWindow _navigate;
    ShowLocalizedTextHint _showHint;
    Ref<TrialsFeatureConfigRef> _config;
    const ViewModels<TrialsChapterViewModel> _chapters;
    mutable TaskScope _tasks;
};
DESCRIBED(TrialsButtonViewModel)

} // namespace Kvd::Features::Trials::Presentation

#pragma once
#include "Screens/Trials/TrialsSectorViewModel.h"
#include "Screens/Trials/TrialsUIModel.h"

namespace Kvd::Features::Trials::Presentation {

// A chapter's tab with its sectors.
class TrialsChapterViewModel final : public Mvvm::IVersioned,
                                     public std::enable_shared_from_this<TrialsChapterViewModel> {
public:
    TrialsChapterViewModel(TrialsChapterId id, TrialsWindowViewModel* window, std::shared_ptr<TrialsModel> model,
        TrialsSectorViewModelFactory makeSector, std::shared_ptr<TrialsUIModel> uiModel);

    // Includes the window's version, which changes with its selection.
    int32_t version() const override;

    bool isChapterLocked() const { return _model->rules.IsChapterLocked(trialsChapterId); }
    bool isChapterComplete() const { return _model->rules.IsChapterComplete(trialsChapterId); }
    int32_t totalSectorCount() const { return _model->rules.GetTotalSectorCount(trialsChapterId); }
    int32_t passedSectorCount() const { return _model->rules.GetPassedSectorCount(trialsChapterId); }
    bool isSelected() const;

    bool isWeeklyChapter() const { return _model->rules.IsWeeklyChapter(trialsChapterId); }
    std::optional<TimeSpan> timeLeftUntilExpire() const {
        return _model->rules.GetTimeLeftUntilExpire(trialsChapterId);
    }
    // Returns the smallest span for a permanent chapter.
    TimeSpan timeToExpire() const { return timeLeftUntilExpire().value_or(TimeSpan()); }
    bool hasExpireTime() const { return isWeeklyChapter() && !isChapterLocked(); }

    bool hasSectorWithClaimableRewards() const { return _uiModel->HasSectorWithClaimableRewards(trialsChapterId); }
    bool hasSomethingNew() const { return _uiModel->HasSomethingNew(trialsChapterId); }
    bool isVisited() const { return _uiModel->IsChapterVisited(trialsChapterId); }
    void Visit() const {
        if (!isVisited()) _uiModel->SetChapterVisited(trialsChapterId);
    }

    const TrialsChapterId trialsChapterId;
    TrialsWindowViewModel* const rootContext;
    const Ref<TrialsChapterRef> chapterRef;
    const ViewModels<TrialsSectorViewModel> sectors;
    // The chapter's sectors in the order of their regions.
    const ViewModels<TrialsSectorViewModel> orderedSectors;
    const std::shared_ptr<Mvvm::ICommand> setSelected;

private:
    std::shared_ptr<TrialsModel> _model;
    std::shared_ptr<TrialsUIModel> _uiModel;
};
DESCRIBED(TrialsChapterViewModel)

} // namespace Kvd::Features::Trials::Presentation

#include "Screens/Trials/TrialsChapterViewModel.h"

#include "Screens/Trials/TrialsWindowViewModel.h"

namespace Kvd::Features::Trials::Presentation {

DESCRIBE(TrialsChapterViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isChapterLocked, isChapterComplete, totalSectorCount, passedSectorCount,
        isSelected, timeLeftUntilExpire, timeToExpire, hasExpireTime, hasSomethingNew, chapterRef, orderedSectors,
        setSelected) VOLATILE(timeLeftUntilExpire, timeToExpire))

TrialsChapterViewModel::TrialsChapterViewModel(TrialsChapterId id, TrialsWindowViewModel* window,
    std::shared_ptr<TrialsModel> model, TrialsSectorViewModelFactory makeSector, std::shared_ptr<TrialsUIModel> uiModel)
    : trialsChapterId(id), rootContext(window), chapterRef(model->rules.GetChapterRef(id)),
      sectors(MakeViewModels<TrialsSectorViewModel>([=] { return model->rules.GetSectors(id); },
          [window, make = std::move(makeSector)](TrialsSectorId sector) { return make(sector, window); }, model)),
      orderedSectors(ToSorted(
          sectors, [](const auto& a,
                       const auto& b) { return a->sectorRef->regionRef->orderN - b->sectorRef->regionRef->orderN; })),
      setSelected(std::make_shared<Mvvm::Command>([this] {
          if (rootContext) rootContext->SelectChapter(shared_from_this());
      })),
      _model(std::move(model)), _uiModel(std::move(uiModel)) {}

int32_t TrialsChapterViewModel::version() const { return rootContext ? rootContext->version() : _model->version(); }

bool TrialsChapterViewModel::isSelected() const { return rootContext && rootContext->selectedChapter().get() == this; }

} // namespace Kvd::Features::Trials::Presentation

#pragma once
#include "PlayerLevel/PlayerLevelModel.h"
#include "Screens/Heroes/HeroViewModel.h"
#include "Screens/Store/StoreCategoryViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Screens/Trials/TrialsChapterViewModel.h"
#include "Shell/Common/Hints.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"

namespace Kvd::Features::Trials::Presentation {

// Explains the trials; its view has the texts.
struct TrialsInfoWindowViewModel final : Ibo::UI::RootDialog<> {
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
};
DESCRIBED(TrialsInfoWindowViewModel)

struct ShowTrialsInfoWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

// The trials: it shows either a chapter with a selected sector, or the store.
class TrialsWindowViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned, public IDisposable {
public:
    using Chapter = std::shared_ptr<TrialsChapterViewModel>;
    using Sector = std::shared_ptr<TrialsSectorViewModel>;

    // Opens at the chapter of the sector if one is given. With every chapter locked, nothing is selected.
    TrialsWindowViewModel(std::optional<TrialsSectorId> sectorId, std::shared_ptr<MetaModel> meta,
        const std::shared_ptr<TrialsUIModel>& uiModel, TrialsChapterViewModelFactory makeChapter,
        const std::shared_ptr<IStoreViewModelsFactory>& store, const HeroViewModelFactory& makeHero,
        ShowTrialsInfoWindow showInfoWindow, ShowLocalizedTextHint showHint, ShowGenericWindow showGenericWindow);

    void Dispose() override;
    int32_t version() const override { return _meta->version() + _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }

    // Selected chapter and sector; none while the store is shown.
    Chapter selectedChapter() const { return _selectedChapter; }
    Sector selectedSector() const { return _selectedSector; }
    // Returns the selected sector's position among the chapter's ordered sectors, or -1 without a chapter.
    int32_t selectedIndex() const;
    // Selects a chapter or a sector; a locked one only shows a hint.
    void SelectChapter(Chapter chapter);
    void SelectSector(Sector sector);

    // Returns the time until the store's products are replaced; zero when none has a timer.
    TimeSpan storeTimer() const;
    int32_t playerLevel() const { return _meta->rules.Get<PlayerLevelRules>().GetLevelIndex() + 1; }
    // Progress within the level, from 0 to 1.
    float playerProgress() const;

    const ViewModels<TrialsChapterViewModel> chapters;
    const std::shared_ptr<IStorePageViewModel> storePage;
    const std::shared_ptr<StoreCategoryViewModel> storeCategory;
    const std::shared_ptr<HeroViewModel> heroViewModel;
    const std::shared_ptr<Mvvm::ICommand> showInfo, showStore;

private:
    Chapter FindInitialChapter(std::optional<TrialsSectorId> sectorId) const;
    void SectorAutoSelect();
    void SelectStore();
    // Switches to the new copy of the weekly chapter when a period begins, and tells the player.
    void WatchWeeklyChapter();

    std::shared_ptr<MetaModel> _meta;
    Ref<TrialsFeatureConfigRef> _config;
    ShowLocalizedTextHint _showHint;
    ShowGenericWindow _showGenericWindow;
    Chapter _selectedChapter, _weeklyChapter;
    Sector _selectedSector;
    int32_t _version = 0;
    CancellationSource _notice;
    Disposable _frames;
};
DESCRIBED(TrialsWindowViewModel)

} // namespace Kvd::Features::Trials::Presentation

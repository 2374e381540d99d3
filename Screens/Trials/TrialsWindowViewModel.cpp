/*
 * Keeps one selection for the trials window: a chapter with one of its sectors, or the store with
 * neither. Each change of selection raises _version, which is added to the meta model's version,
 * so a reader comparing versions notices both kinds of change. The constructor picks the first
 * chapter and then subscribes to the frame updates, which look for a renewed weekly chapter.
 * Dispose ends that subscription and cancels the notice it may have opened.
 */
#include "Screens/Trials/TrialsWindowViewModel.h"

#include "Heroes/HeroesRules.h"
#include "Records/GameConfig.h"
#include "Scene/Application.h"

namespace Kvd::Features::Trials::Presentation {

DESCRIBE(TrialsInfoWindowViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel))
DESCRIBE(TrialsWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned)
        PROPERTIES(selectedChapter, selectedSector, selectedIndex, storeTimer, playerLevel, playerProgress, chapters,
            storePage, storeCategory, heroViewModel, showInfo, showStore) VOLATILE(storeTimer))

TrialsWindowViewModel::TrialsWindowViewModel(std::optional<TrialsSectorId> sectorId, std::shared_ptr<MetaModel> meta,
    const std::shared_ptr<TrialsUIModel>& uiModel, TrialsChapterViewModelFactory makeChapter,
    const std::shared_ptr<IStoreViewModelsFactory>& store, const HeroViewModelFactory& makeHero,
    ShowTrialsInfoWindow showInfoWindow, ShowLocalizedTextHint showHint, ShowGenericWindow showGenericWindow)
    : chapters(
          MakeViewModels<TrialsChapterViewModel>([=] { return meta->rules.Get<TrialsRules>().GetActiveChapters(); },
              [this, make = std::move(makeChapter)](TrialsChapterId id) { return make(id, this); }, meta)),
      storePage(store->GetPage(meta->rules.configRef.trialsFeatureConfig->storeCategoryRef)),
      storeCategory(store->GetStoreCategory(meta->rules.configRef.trialsFeatureConfig->storeCategoryRef)),
      heroViewModel(makeHero(meta->rules.Get<HeroesRules>().GetEquippedHero())),
      showInfo(std::make_shared<Mvvm::Command>([show = std::move(showInfoWindow)] { show({}).Detach(); })),
      showStore(std::make_shared<Mvvm::Command>([this] { SelectStore(); })), _meta(std::move(meta)),
      _config(_meta->rules.configRef.trialsFeatureConfig), _showHint(std::move(showHint)),
      _showGenericWindow(std::move(showGenericWindow)) {
    // A renewed chapter is a new row, and would come last.
    chapters->sortingComparison(Mvvm::ComparisonBuilder<Chapter>()
            .Ascending([this](const Chapter& chapter) {
        // The sort key is the place of the chapter's record in the config, not its id, so a
        // renewed copy takes the place of the one before it.
        return _config->activeChapters.IndexOf(chapter->chapterRef);
    }).Build());
    // Must follow the sorting, since the last fallback of the search is the last unlocked chapter
    // in that order. The search returns unlocked chapters only, so no hint appears on opening.
    if (Chapter chapter = FindInitialChapter(sectorId)) SelectChapter(std::move(chapter));
    uiModel->SetFeatureVisited();
    // The first call finds _weeklyChapter empty and only stores the present chapter, which gives
    // the frame updates something to compare with.
    WatchWeeklyChapter();
    _frames = Application::Get().Frames(Phase::Update).Subscribe([this] { WatchWeeklyChapter(); });
}

void TrialsWindowViewModel::Dispose() {
    // The callback holds a plain pointer to this object, so the subscription must end before the
    // object does.
    _frames.Dispose();
    _notice.Cancel();
}

TrialsWindowViewModel::Chapter TrialsWindowViewModel::FindInitialChapter(std::optional<TrialsSectorId> sectorId) const {
    List<Chapter> unlocked;
    for (const Chapter& chapter : *chapters)
        if (!chapter->isChapterLocked()) unlocked.Add(chapter);
    // Without a sector id the optional is empty and equals no sector, so this search finds nothing
    // and the next one decides.
    const auto hasSector = [&](const Chapter& chapter) {
        return std::ranges::any_of(
            *chapter->sectors, [&](const Sector& one) { return one->trialsSectorId == sectorId; });
    };
    if (Chapter found = FindViewModel(unlocked, hasSector)) return found;
    if (Chapter found = FindViewModel(unlocked, &TrialsChapterViewModel::hasSectorWithClaimableRewards)) return found;
    if (Chapter found = FindViewModel(unlocked, std::not_fn(&TrialsChapterViewModel::isChapterComplete))) return found;
    // Reached when nothing can be claimed and every unlocked chapter is complete. With chapters A
    // and B unlocked and C locked, B is chosen.
    return unlocked.IsEmpty() ? nullptr : unlocked.Last();
}

int32_t TrialsWindowViewModel::selectedIndex() const {
    return _selectedChapter ? _selectedChapter->orderedSectors->IndexOf(_selectedSector) : -1;
}

void TrialsWindowViewModel::SelectChapter(Chapter chapter) {
    if (chapter->isChapterLocked()) return _showHint(chapter->chapterRef->lidLockedMessage);
    _selectedChapter = std::move(chapter);
    // Reads _selectedChapter, so it has to come after the assignment. A sector of the former
    // chapter never stays selected.
    SectorAutoSelect();
    storeCategory->isSelected(false);
    _selectedChapter->Visit();
    _version++;
}

// Selects the sector to play next, or else the last one.
void TrialsWindowViewModel::SectorAutoSelect() {
    _selectedSector = nullptr;
    // Each sector passed becomes the selection, so the loop needs no separate fallback. Of A, B
    // and C with B current it stops at B; with none current it ends on C; an empty list leaves
    // null.
    for (const Sector& sector : *_selectedChapter->orderedSectors) {
        _selectedSector = sector;
        if (sector->isCurrent()) return;
    }
}

void TrialsWindowViewModel::SelectSector(Sector sector) {
    if (sector->isSectorLocked()) return _showHint(_config->lidCompletePreviousSectorHint);
    _selectedSector = std::move(sector);
    _version++;
}

void TrialsWindowViewModel::SelectStore() {
    storeCategory->isSelected(true);
    _selectedChapter = nullptr;
    _selectedSector = nullptr;
    _version++;
}

TimeSpan TrialsWindowViewModel::storeTimer() const {
    // The first product with a timer decides; the timers of later products are not compared.
    for (const auto& product : *storePage->products)
        if (const auto timer = product->removeTimer()) return timer->timeLeftSpan();
    return {};
}

float TrialsWindowViewModel::playerProgress() const {
    const auto& levels = _meta->rules.Get<PlayerLevelRules>();
    return levels.GetLevelProgressByExp(levels.GetExp());
}

void TrialsWindowViewModel::WatchWeeklyChapter() {
    const Chapter weekly = FindViewModel(*chapters, &TrialsChapterViewModel::hasExpireTime);
    // The stored chapter is replaced before the tests, so a change is handled once. If it held id
    // 4 and the list now has 5, this call switches; the next one compares 5 with 5 and returns.
    const Chapter before = std::exchange(_weeklyChapter, weekly);
    if (!weekly || !before || weekly->trialsChapterId == before->trialsChapterId) return;
    SelectChapter(weekly);
    std::exchange(_notice, {}).Cancel(); // one notice is enough
    // The exchange left a fresh source in _notice, because the token of the cancelled one would
    // end this window at once.
    _showGenericWindow(_config->trialsUpdateWindow, dialogsStack(), {}, _notice.Token()).Detach();
}

} // namespace Kvd::Features::Trials::Presentation

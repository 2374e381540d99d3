#include "Trials/TrialsRules.h"

#include "Records/Damage.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Records/GameFlow.h"
#include "Regions/RegionsRules.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Numbers/PortableHash.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Text/AnyText.h"
#include "Text/Format.h"
#include "Trials/TrialsModel.h"

namespace Kvd::Features::Trials::Rules {

DESCRIBE(CanPlaySectorErrorCode, VALUES(None, Locked, ChapterLocked, CantPayPrice, NotEnoughPower))
DESCRIBE(CanClaimSectorRewardErrorCode, VALUES(None, Locked, AlreadyClaimed))

using Arithmetics::Rules::RandomHelper;

static const MetaFeature<TrialsRules, TrialsModel> trialsFeature;

TrialsRules::TrialsRules(PlayRules& rules) : _rules(rules), _chapters(rules.state), _sectors(rules.state) {
    rules.conditionRules.Add<TrialsFeatureUnlockedConditionRef>([this](const auto&) { return IsFeatureAvailable(); });
    rules.conditionRules.Add<CompleteTrialsChapterConditionRef>([this](const auto& condition) {
        const std::optional<TrialsChapterId> id = GetChapterIdByRef(condition.chapterRef);
        return id && IsChapterComplete(*id);
    });
}

const TrialsFeatureConfigRef& TrialsRules::Config() const { return *_rules.configRef.trialsFeatureConfig; }

bool TrialsRules::IsFeatureAvailable() const {
    return _rules.Get<FeaturesBlockerRules>().IsUnlocked(_rules.configRef.trialsFeatureConfig);
}

std::optional<TrialsChapterId> TrialsRules::GetChapterIdByRef(Ref<TrialsChapterRef> chapter) const {
    for (const auto& row : _chapters.Where(&TrialsChapterState::chapterRef, chapter))
        if (!row->expired) return row.id();
    return {};
}

int32_t TrialsRules::GetChapterBasedPeriodicIndex(Ref<TrialsChapterRef> chapter) const {
    const Ref<WaitNextPeriodTaskRef> period = chapter->updateTask.As<WaitNextPeriodTaskRef>();
    return period ? _rules.taskRules.GetPeriodIndex(*period) : 0;
}

// The saved index may lie past a list that became shorter.
const List<Ref<TrialsSectorRef>>& TrialsRules::GetSectorRefs(TrialsChapterId id) const {
    const auto& collections = GetChapterRef(id)->sectorCollections;
    return collections[_chapters.Get(id)->selectedCollectionIndex % std::max(collections.Count(), 1)]->sectors;
}

List<TrialsSectorId> TrialsRules::GetSectors(TrialsChapterId id) const {
    List<TrialsSectorId> sectors = IdsOf(_sectors.Where(&TrialsSectorState::parentChapterId, id));
    // New rows take the places of removed ones, so the table's order is not that of play.
    std::ranges::sort(sectors, {}, [this](TrialsSectorId sector) { return GetSectorIndex(sector); });
    return sectors;
}

Ref<ElementalDamageTagRef> TrialsRules::GetElementalDamageTag(TrialsSectorId id) const {
    return IsWeeklyChapter(GetChapterBySector(id)) ? _sectors.Get(id)->elementalDamageTagRef
                                                   : GetRegion(id)->GetDefaultElementalDamageTagRef();
}

CanPlaySectorErrorCode TrialsRules::CanPlaySector(TrialsSectorId id) const {
    using enum CanPlaySectorErrorCode;
    if (IsChapterLocked(GetChapterBySector(id))) return ChapterLocked;
    if (IsSectorLocked(id)) return Locked;
    if (_rules.Get<RegionsRules>().IsBlocked(GetRegion(id))) return NotEnoughPower;
    return _rules.inventory.CanTake(GetGameplayPrice(id)) ? None : CantPayPrice;
}

CanClaimSectorRewardErrorCode TrialsRules::CanClaimSectorRewards(TrialsSectorId id) const {
    using enum CanClaimSectorRewardErrorCode;
    if (!IsSectorPassed(id)) return Locked;
    return IsRewardClaimed(id) ? AlreadyClaimed : None;
}

void TrialsRules::StartSectorGameplay(TrialsSectorId id) {
    if (const auto error = CanPlaySector(id); error != CanPlaySectorErrorCode::None)
        throw InvalidOperationException(Format("cant start sector {0} gameplay with code: {1}", id.id, Any(error)));
    _rules.inventory.Take(GetGameplayPrice(id));
    _rules.Get<RegionsRules>().LogGameRunStart(GetRegion(id));
}

InventoryGiveReport TrialsRules::ClaimRewards(TrialsSectorId id) {
    if (const auto error = CanClaimSectorRewards(id); error != CanClaimSectorRewardErrorCode::None)
        throw InvalidOperationException(Format("cant claim sector {0} rewards with code: {1}", id.id, Any(error)));
    _sectors.Get(id).Set(&TrialsSectorState::rewardClaimed, true);
    InventoryGiveReport report = _rules.inventory.Give(GetSectorRewards(id));
    const TrialsChapterId chapter = GetChapterBySector(id);
    if (IsWeeklyChapter(chapter)) LogMilestone(id);
    _rules.analytics
        ->StartEcoTransaction(IsWeeklyChapter(chapter) ? EcoSource::Weekly_Trials : EcoSource::Common_Trials)
        ->LogItemsReceived(report.ToInventoryRewards().AsDictionary(), GetChapterRef(chapter)->id.id);
    return report;
}

void TrialsRules::LogMilestone(TrialsSectorId id) const {
    const TrialsChapterId chapter = GetChapterBySector(id);
    const Ref<WaitNextPeriodTaskRef> period = GetChapterRef(chapter)->updateTask.As<WaitNextPeriodTaskRef>();
    const DateTime end = _rules.utcTime() + GetTimeLeftUntilExpire(chapter).value_or(TimeSpan());
    _rules.analytics->LogTrialsMilestone(GetChapterRef(chapter), GetSectorRef(id), GetSectorIndex(id),
        period ? end - period->periodTimeSpan : end, end, Config().storeCategoryRef, Config().analyticsCurrency);
}

InventoryGiveReport TrialsRules::ClaimExpiredChapters() {
    InventoryGiveReport report;
    for (const auto& chapter : _chapters.Where(&TrialsChapterState::expired, true)) {
        for (const TrialsSectorId sector : GetSectors(chapter.id())) {
            if (CanClaimSectorRewards(sector) == CanClaimSectorRewardErrorCode::None) report.Add(ClaimRewards(sector));
            _sectors.Remove(sector);
        }
        _chapters.Remove(chapter.id());
    }
    return report;
}

void TrialsRules::ApplyEndGameResults(const GameResultForPlayerPayload& result) {
    if (result.status != GameResultStatus::Win || !result.trialsSectorId) return;
    if (const auto sector = _sectors.Find(*result.trialsSectorId); sector && !IsSectorPassed(sector.id()))
        _chapters.Get(sector->parentChapterId).Set(&TrialsChapterState::bestPassedSector, sector->collectionIndex);
}

void TrialsRules::Start() {
    if (!IsFeatureAvailable()) return;
    AddMissingChapters();
    for (const auto& chapter : _chapters.All()) FitSectorsToCollection(chapter.id());
}

void TrialsRules::Update() {
    if (!IsFeatureAvailable()) return;
    for (Tracked<TrialsChapterState> chapter : _chapters.Where(&TrialsChapterState::expired, false)) {
        if (!_rules.taskRules.IsCompleted(chapter->updateTask)) continue;
        chapter.Set(&TrialsChapterState::expired, true);
        AddChapter(chapter->chapterRef);
    }
    AddMissingChapters();
}

void TrialsRules::AddMissingChapters() {
    for (const Ref<TrialsChapterRef> chapter : Config().activeChapters)
        if (!_chapters.Find(&TrialsChapterState::chapterRef, chapter)) AddChapter(chapter);
}

void TrialsRules::AddChapter(Ref<TrialsChapterRef> chapter) {
    Tracked<TrialsChapterState> row = _chapters.Add();
    row.Set(&TrialsChapterState::chapterRef, chapter);
    row.Set(&TrialsChapterState::updateTask, _rules.taskRules.Start(chapter->updateTask));
    row.Set(&TrialsChapterState::selectedCollectionIndex,
        GetChapterBasedPeriodicIndex(chapter) % std::max(chapter->sectorCollections.Count(), 1));
    row.Set(&TrialsChapterState::bestPassedSector, -1);
    FitSectorsToCollection(row.id());
}

// Adds or removes rows until the chapter has one for each sector of its collection.
void TrialsRules::FitSectorsToCollection(TrialsChapterId id) {
    const List<Ref<TrialsSectorRef>>& sectors = GetSectorRefs(id);
    const List<TrialsSectorId> existing = GetSectors(id);
    for (int32_t i = sectors.Count(); i < existing.Count(); i++) _sectors.Remove(existing[i]);
    for (int32_t i = existing.Count(); i < sectors.Count(); i++) {
        const int64_t seed = RandomHelper::CombineSeed(
            GetChapterBasedPeriodicIndex(GetChapterRef(id)), i, PortableHash::CalculateHash(sectors[i]->id.id));
        Tracked<TrialsSectorState> row = _sectors.Add();
        row.Set(&TrialsSectorState::parentChapterId, id);
        row.Set(&TrialsSectorState::collectionIndex, i);
        row.Set(&TrialsSectorState::elementalDamageTagRef,
            RegionsRules::GetRandomElementalTagRef(seed, sectors[i]->regionRef));
    }
}

} // namespace Kvd::Features::Trials::Rules

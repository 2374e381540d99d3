#pragma once
#include "Current/Trials.h"
#include "Records/Trials.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Rules/Runs/GameResult.h"

namespace Kvd::Features::Trials::Rules {

enum class CanPlaySectorErrorCode : int32_t { None, Locked, ChapterLocked, CantPayPrice, NotEnoughPower };
DESCRIBED(CanPlaySectorErrorCode)
enum class CanClaimSectorRewardErrorCode : int32_t { None, Locked, AlreadyClaimed };
DESCRIBED(CanClaimSectorRewardErrorCode)

// Chapters of sectors that are won one after the other. A periodic chapter is replaced by a new copy when its period
// ends; the old copy stays until its unclaimed rewards are paid.
class TrialsRules final : public IStartupRules, public IUpdateRules {
public:
    explicit TrialsRules(PlayRules& rules);

    bool IsFeatureAvailable() const;
    bool HasExpiredChapters() const { return !_chapters.Where(&TrialsChapterState::expired, true).IsEmpty(); }
    List<TrialsChapterId> GetActiveChapters() const {
        return IdsOf(_chapters.Where(&TrialsChapterState::expired, false));
    }
    // Returns the live copy, if the chapter has one.
    std::optional<TrialsChapterId> GetChapterIdByRef(Ref<TrialsChapterRef> chapter) const;
    // Returns 0 for a permanent chapter.
    int32_t GetChapterBasedPeriodicIndex(Ref<TrialsChapterRef> chapter) const;

    Ref<TrialsChapterRef> GetChapterRef(TrialsChapterId id) const { return _chapters.Get(id)->chapterRef; }
    bool IsChapterLocked(TrialsChapterId id) const {
        return !_rules.conditionRules.IsMet(GetChapterRef(id)->unlockCondition);
    }
    int32_t GetTotalSectorCount(TrialsChapterId id) const { return GetSectorRefs(id).Count(); }
    int32_t GetPassedSectorCount(TrialsChapterId id) const { return _chapters.Get(id)->bestPassedSector + 1; }
    bool IsChapterComplete(TrialsChapterId id) const { return GetPassedSectorCount(id) >= GetTotalSectorCount(id); }
    // Returns none for a permanent chapter.
    std::optional<TimeSpan> GetTimeLeftUntilExpire(TrialsChapterId id) const {
        return _rules.taskRules.GetTimeLeft(_chapters.Get(id)->updateTask);
    }
    bool IsWeeklyChapter(TrialsChapterId id) const { return GetTimeLeftUntilExpire(id).has_value(); }
    // Returns the sectors of the chapter in the order of play.
    List<TrialsSectorId> GetSectors(TrialsChapterId id) const;

    TrialsChapterId GetChapterBySector(TrialsSectorId id) const { return _sectors.Get(id)->parentChapterId; }
    int32_t GetSectorIndex(TrialsSectorId id) const { return _sectors.Get(id)->collectionIndex; }
    Ref<TrialsSectorRef> GetSectorRef(TrialsSectorId id) const {
        return GetSectorRefs(GetChapterBySector(id))[GetSectorIndex(id)];
    }
    Ref<RegionRef> GetRegion(TrialsSectorId id) const { return GetSectorRef(id)->regionRef; }
    const List<Ref<MutatorRef>>& GetMutators(TrialsSectorId id) const { return GetSectorRef(id)->mutators; }
    const InventoryItemsPrice& GetGameplayPrice(TrialsSectorId id) const { return GetSectorRef(id)->gameplayPrice; }
    const InventoryRewards& GetSectorRewards(TrialsSectorId id) const { return GetSectorRef(id)->rewards; }
    // Rolled per period in a weekly chapter; otherwise the region's default.
    Ref<ElementalDamageTagRef> GetElementalDamageTag(TrialsSectorId id) const;
    bool IsSectorLocked(TrialsSectorId id) const {
        return GetPassedSectorCount(GetChapterBySector(id)) < GetSectorIndex(id);
    }
    bool IsSectorPassed(TrialsSectorId id) const {
        return GetPassedSectorCount(GetChapterBySector(id)) > GetSectorIndex(id);
    }
    bool IsRewardClaimed(TrialsSectorId id) const { return _sectors.Get(id)->rewardClaimed; }
    CanPlaySectorErrorCode CanPlaySector(TrialsSectorId id) const;
    CanClaimSectorRewardErrorCode CanClaimSectorRewards(TrialsSectorId id) const;

    // The first two throw when their check refuses.
    void StartSectorGameplay(TrialsSectorId id);
    InventoryGiveReport ClaimRewards(TrialsSectorId id);
    // Pays and removes all expired copies.
    InventoryGiveReport ClaimExpiredChapters();

    // Ignores results of other modes and of sectors that are gone.
    void ApplyEndGameResults(const GameResultForPlayerPayload& result);

private:
    void Start() override;
    void Update() override;

    const TrialsFeatureConfigRef& Config() const;
    const List<Ref<TrialsSectorRef>>& GetSectorRefs(TrialsChapterId id) const;
    void AddMissingChapters();
    void AddChapter(Ref<TrialsChapterRef> chapter);
    void FitSectorsToCollection(TrialsChapterId id);
    void LogMilestone(TrialsSectorId id) const;

    PlayRules& _rules;
    TrackedTable<TrialsChapterState> _chapters;
    TrackedTable<TrialsSectorState> _sectors;
};

} // namespace Kvd::Features::Trials::Rules

using Kvd::Features::Trials::Rules::CanClaimSectorRewardErrorCode;
using Kvd::Features::Trials::Rules::CanPlaySectorErrorCode;
using Kvd::Features::Trials::Rules::TrialsRules;

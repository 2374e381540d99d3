/*
 * Presents one challenge as properties for a view, with nearly all changing values read from the
 * model's rules by challengeId. The difficulty list, the price and the command are fixed at
 * construction; which difficulty is current is found on each call. The start command leads to
 * StartGameplay, which uses the same dlcGate that the view sees.
 */
#pragma once
#include "Screens/Challenge/ChallengeDifficultyViewModel.h"
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Challenge::Presentation {

// One challenge with its difficulties, and the command that starts a run on the current one.
class ChallengeViewModel final : public Mvvm::IVersioned {
public:
    using Difficulty = std::shared_ptr<ChallengeDifficultyViewModel>;

    ChallengeViewModel(ChallengeId id, std::shared_ptr<ChallengeModel> model,
        const ChallengeDifficultyViewModelFactory& makeDifficulty, const InventoryPriceViewModelFactory& makePrice,
        std::shared_ptr<IChallengeGameplayStarter> starter, std::shared_ptr<IFundsRegulator> funds,
        DlcGateViewModelFactory makeGate);

    // A change in the model announces new values for the getters below.
    int32_t version() const override { return _model->version(); }

    // Each returns none when the challenge has fewer difficulties.
    Difficulty challengeDifficultyEasy() const { return GetDifficultyAt(0); }
    Difficulty challengeDifficultyNormal() const { return GetDifficultyAt(1); }
    Difficulty challengeDifficultyHard() const { return GetDifficultyAt(2); }
    Difficulty currentDifficulty() const;
    int32_t passedDifficultiesCount() const;
    // This and the damage tag below need a current difficulty, because they dereference it without
    // a test.
    std::shared_ptr<RegionViewModel> regionForCurrentDifficulty() const { return currentDifficulty()->region; }
    Ref<ElementalDamageTagRef> elementalDamageTagForCurrentDifficulty() const {
        return currentDifficulty()->elementalDamageTag;
    }
    std::shared_ptr<IDlcGateViewModel> dlcGate() const { return _dlcGate.value(); }

    bool triesEnabled() const { return _model->rules.TriesEnabled(challengeId); }
    int32_t tryCount() const { return _model->rules.GetTryCount(challengeId); }
    // Zero tries has two meanings. With a limit it means that the player has run out; without one
    // it makes isEverythingCompleted true instead. The two can therefore never both hold for the
    // same state.
    bool noTriesLeft() const { return triesEnabled() && tryCount() == 0; }
    // Returns whether a challenge without a limit of tries is won. One with a limit can be played again until
    // noTriesLeft.
    bool isEverythingCompleted() const { return !triesEnabled() && tryCount() == 0; }
    bool canClaimAnyReward() const { return _model->rules.CanClaimAnyReward(challengeId); }

    // StartGameplay asks this and isExpired again after its wait, since this object can outlive
    // the challenge it shows.
    bool exists() const { return _model->rules.Exists(challengeId); }
    bool isExpired() const { return _model->rules.IsExpired(challengeId); }
    std::optional<DateTime> challengeExpireTime() const { return _model->rules.GetChallengeExpireTime(challengeId); }
    // This moves with the clock and not just with the model, so version() does not announce each
    // step. The property is listed as VOLATILE for that reason.
    std::optional<TimeSpan> timeLeftUntilExpire() const { return _model->rules.GetTimeLeftUntilExpire(challengeId); }

    TaskScope& GetTaskScope() const { return _tasks; }

    const ChallengeId challengeId;
    const Ref<ChallengeRef> challengeRef;
    // The positions matter: Easy, Normal and Hard are simply indexes 0, 1 and 2 of this list.
    const List<Difficulty> difficulties; // by the order of their records
    const std::shared_ptr<InventoryPriceViewModel> gameplayPrice;
    const std::shared_ptr<Mvvm::ICommand> startChallenge;

private:
    // With two difficulties, indexes 0 and 1 give view models and 2 gives nullptr. Only the upper
    // bound is tested, so the index must not be negative.
    Difficulty GetDifficultyAt(int32_t index) const {
        return index < difficulties.Count() ? difficulties[index] : nullptr;
    }
    Async<> StartGameplay() const;

    std::shared_ptr<ChallengeModel> _model;
    std::shared_ptr<IChallengeGameplayStarter> _starter;
    std::shared_ptr<IFundsRegulator> _funds;
    // Built from a query that reads _model, so it must stay declared after it.
    const CachedChild<IDlcGateViewModel> _dlcGate;
    // Mutable so that the const GetTaskScope can hand out a scope that callers change. As the last
    // member it is destroyed first, while the model and the services still exist.
    mutable TaskScope _tasks;
};
DESCRIBED(ChallengeViewModel)

} // namespace Kvd::Challenge::Presentation

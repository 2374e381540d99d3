/*
 * Builds a challenge's parts from its records and runs the steps that start a run. The
 * difficulties are created once in sorted order, while the current one and its download gate are
 * looked up as the player advances. StartGameplay goes through funds, gate and a last check of the
 * challenge, and any of them can end it quietly.
 */
#include "Screens/Challenge/ChallengeViewModel.h"

#include "Mvvm/AsyncCommand.h"

namespace Kvd::Challenge::Presentation {

DESCRIBE(ChallengeViewModel, BASE(Mvvm::IVersioned) PROPERTIES(challengeDifficultyEasy, challengeDifficultyNormal,
                                 challengeDifficultyHard, regionForCurrentDifficulty, passedDifficultiesCount, dlcGate,
                                 triesEnabled, tryCount, noTriesLeft, isEverythingCompleted, timeLeftUntilExpire,
                                 challengeRef, gameplayPrice, startChallenge) VOLATILE(timeLeftUntilExpire))

static List<ChallengeDifficultyId> GetDifficultiesOrdered(const ChallengeRules& rules, ChallengeId challenge) {
    List<ChallengeDifficultyId> ids = rules.GetDifficulties(challenge);
    // The sort is stable, so difficulties with an equal order stay as the rules listed them.
    std::ranges::stable_sort(ids, {}, [&](ChallengeDifficultyId id) { return rules.GetDifficultyRef(id)->order; });
    return ids;
}

// The public fields are declared before _model, so they are initialized first and can still read
// the model parameter before it is moved.
ChallengeViewModel::ChallengeViewModel(ChallengeId id, std::shared_ptr<ChallengeModel> model,
    const ChallengeDifficultyViewModelFactory& makeDifficulty, const InventoryPriceViewModelFactory& makePrice,
    std::shared_ptr<IChallengeGameplayStarter> starter, std::shared_ptr<IFundsRegulator> funds,
    DlcGateViewModelFactory makeGate)
    : challengeId(id), challengeRef(model->rules.GetChallengeRef(id)),
      difficulties(ViewModelsOf(GetDifficultiesOrdered(model->rules, id), makeDifficulty)),
      gameplayPrice(makePrice(model->rules.GetGameplayPrice(id))),
      startChallenge(std::make_shared<Mvvm::AsyncCommand>([this](const auto&) { return StartGameplay(); })),
      _model(std::move(model)), _starter(std::move(starter)), _funds(std::move(funds)), _dlcGate([this] {
          // The gate depends on the region of the current difficulty, so it is given as a query
          // and not fixed at construction.
          return _model->rules.GetRegionForCurrentDifficulty(challengeId)->dlcGate;
      }, std::move(makeGate), _model) {}

ChallengeViewModel::Difficulty ChallengeViewModel::currentDifficulty() const {
    return FindViewModel(difficulties, &ChallengeDifficultyViewModel::isCurrent);
}

int32_t ChallengeViewModel::passedDifficultiesCount() const {
    const Difficulty current = currentDifficulty();
    // The flag adds 1 when it is true. At index 2 the result is 2 while that difficulty is open
    // and 3 once it is completed. A current difficulty must exist, as it is not tested for null.
    return challengeRef->difficulties.IndexOf(current->difficultyRef) + current->isDifficultyCompleted();
}

Async<> ChallengeViewModel::StartGameplay() const {
    // Funds are checked first, so a player who cannot pay does not wait for the gate.
    if (_funds->TryShowInsufficientFunds(challengeRef->gameplayPrice)) co_return;
    if (co_await dlcGate()->PrepareGateAsync() != Features::DLC::DclGateStatus::Ready) co_return;
    // The challenge may have ended while the gate was loading.
    if (exists() && !isExpired()) co_await _starter->Start(challengeId, NewRunSeed());
}

} // namespace Kvd::Challenge::Presentation

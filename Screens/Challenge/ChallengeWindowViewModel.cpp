/*
 * Describes both challenge windows for binding and builds the query they share, which turns the
 * first active id into a view model, or into nullptr when there is none.
 */
#include "Screens/Challenge/ChallengeWindowViewModel.h"

#include "Screens/LiveEvents/FirstOf.h"

namespace Kvd::Challenge::Presentation {

// The challenge is immutable here because the constructor reads it once, unlike in the window
// below.
DESCRIBE(ChallengeInfoWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(challenge) IMMUTABLE(challenge))
DESCRIBE(ChallengeWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(challenge, hasTries, showInfo))

ActiveChallengeQuery::ActiveChallengeQuery(
    const std::shared_ptr<ChallengeModel>& model, ChallengeViewModelFactory makeChallenge)
    : ValueQuery([model] { return FirstOf(model->rules.GetActiveChallenges()); },
          [make = std::move(makeChallenge)](std::optional<ChallengeId> id) { return id ? make(*id) : nullptr; },
          model) {}

} // namespace Kvd::Challenge::Presentation

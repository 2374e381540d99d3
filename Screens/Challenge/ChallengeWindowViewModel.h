#pragma once
#include "Screens/Challenge/ChallengeViewModel.h"

namespace Kvd::Challenge::Presentation {

// The view model of the first active challenge, or none. It is made anew only for another challenge.
struct ActiveChallengeQuery final : CachedChild<ChallengeViewModel> {
    ActiveChallengeQuery(const std::shared_ptr<ChallengeModel>& model, ChallengeViewModelFactory makeChallenge);
};

// Presents the active challenge, and explains challenges; its view has the texts.
struct ChallengeInfoWindowViewModel final : Ibo::UI::RootDialog<> {
    ChallengeInfoWindowViewModel(const std::shared_ptr<ChallengeModel>& model, ChallengeViewModelFactory makeChallenge)
        : challenge(ActiveChallengeQuery(model, std::move(makeChallenge)).value()) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    const std::shared_ptr<ChallengeViewModel> challenge; // nullptr when none is active
};
DESCRIBED(ChallengeInfoWindowViewModel)

struct ShowChallengeInfoWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

// Shows the active challenge, and the next one when that ends. It closes when none follows.
class ChallengeWindowViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    ChallengeWindowViewModel(
        std::shared_ptr<ChallengeModel> model, ChallengeViewModelFactory makeChallenge, ShowChallengeInfoWindow show)
        : showInfo(std::make_shared<Mvvm::Command>([show = std::move(show)] { show({}).Detach(); })),
          _model(std::move(model)), _challenge(_model, std::move(makeChallenge)) {}

    int32_t version() const override { return _model->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || !challenge(); }

    std::shared_ptr<ChallengeViewModel> challenge() const { return _challenge.value(); }
    bool hasTries() const { return challenge() && challenge()->tryCount() > 0; }

    const std::shared_ptr<Mvvm::ICommand> showInfo;

private:
    std::shared_ptr<ChallengeModel> _model;
    const ActiveChallengeQuery _challenge;
};
DESCRIBED(ChallengeWindowViewModel)

using ChallengeWindowViewModelFactory = ViewModelFactory<ChallengeWindowViewModel>;

} // namespace Kvd::Challenge::Presentation

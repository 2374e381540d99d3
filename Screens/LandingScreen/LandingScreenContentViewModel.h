#pragma once
#include "Screens/DailyBonus/DailyBonusButtonViewModel.h"

namespace Kvd::UI::Meta {

// The first screen between matches: a way into each feature.
class LandingScreenContentViewModel final : public Ibo::UI::RootDialog<>, public Ibo::UI::ICustomBackButtonHandler {
public:
    using DailyBonusButton = std::shared_ptr<Features::DailyBonus::Presentation::DailyBonusButtonViewModel>;

    explicit LandingScreenContentViewModel(DailyBonusButton dailyBonusButton)
        : dailyBonusButton(std::move(dailyBonusButton)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }
    // There is nothing to go back to.
    bool OnBackButtonPressed() override { return false; }

    const DailyBonusButton dailyBonusButton;
};
DESCRIBED(LandingScreenContentViewModel)

struct ShowLandingScreenContent : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::UI::Meta

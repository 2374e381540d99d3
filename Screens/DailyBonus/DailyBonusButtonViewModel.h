/*
 * Turns the daily bonus model into the state of one landing button. Lock, badge and version are
 * all read from the model on each call, and a press uses the same isLocked as the view to choose
 * between the window and the hint.
 */
#pragma once
#include "Screens/DailyBonus/DailyBonusWindowViewModel.h"
#include "Shell/Common/Hints.h"

namespace Kvd::Features::DailyBonus::Presentation {

// The landing screen's button that opens the calendar.
class DailyBonusButtonViewModel final : public Mvvm::IVersioned {
public:
    DailyBonusButtonViewModel(std::shared_ptr<DailyBonusModel> dailyBonus,
        std::shared_ptr<ShowDailyBonusWindow> showWindow, std::shared_ptr<ShowLocalizedTextHint> showHint)
        : _dailyBonus(std::move(dailyBonus)), _showWindow(std::move(showWindow)), _showHint(std::move(showHint)) {}

    int32_t version() const override { return _dailyBonus->version(); }

    // The inverse of the rules' availability, so nothing has to be updated here when the feature
    // opens.
    bool isLocked() const { return !_dailyBonus->rules.IsFeatureAvailable(); }
    bool badgeVisible() const { return _dailyBonus->isBadgeVisible(); }
    // Opens the calendar, or shows why it is still locked.
    void OnShowDailyBonusButton() const;

private:
    std::shared_ptr<DailyBonusModel> _dailyBonus;
    std::shared_ptr<ShowDailyBonusWindow> _showWindow;
    std::shared_ptr<ShowLocalizedTextHint> _showHint;
};
DESCRIBED(DailyBonusButtonViewModel)

} // namespace Kvd::Features::DailyBonus::Presentation

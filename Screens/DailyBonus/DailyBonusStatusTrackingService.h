#pragma once
#include "Rules/MetaServices.h"
#include "Screens/DailyBonus/DailyBonusWindowViewModel.h"
#include "Shell/Navigation/IdleCheck.h"

namespace Kvd::Features::DailyBonus::Presentation {

// Opens the calendar automatically when a day can be claimed, the player is in the hub and no dialog is open.
class DailyBonusStatusTrackingService final : public IExecuteMetaService {
public:
    DailyBonusStatusTrackingService(std::shared_ptr<DailyBonusModel> dailyBonus,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<ShowDailyBonusWindow> showWindow)
        : _dailyBonus(std::move(dailyBonus)), _idle(std::move(root), std::move(navigator)),
          _showWindow(std::move(showWindow)) {}

    void Execute() override;

private:
    std::shared_ptr<DailyBonusModel> _dailyBonus;
    IdleCheck _idle;
    std::shared_ptr<ShowDailyBonusWindow> _showWindow;
};

} // namespace Kvd::Features::DailyBonus::Presentation

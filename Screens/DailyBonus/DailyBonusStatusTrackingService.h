#pragma once
#include "Rules/MetaServices.h"
#include "Screens/DailyBonus/DailyBonusWindowViewModel.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Features::DailyBonus::Presentation {

// Opens the calendar by itself when there is a day to claim and the player looks at the screens between matches with
// nothing open over them.
class DailyBonusStatusTrackingService final : public IExecuteMetaService {
public:
    DailyBonusStatusTrackingService(std::shared_ptr<DailyBonusModel> dailyBonus,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<ShowDailyBonusWindow> showWindow)
        : _dailyBonus(std::move(dailyBonus)), _root(std::move(root)), _navigator(std::move(navigator)),
          _showWindow(std::move(showWindow)) {}

    void Execute() override;

private:
    bool IsPlayerIdle() const;

    std::shared_ptr<DailyBonusModel> _dailyBonus;
    std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    std::shared_ptr<MetaNavigator> _navigator;
    std::shared_ptr<ShowDailyBonusWindow> _showWindow;
    double _nextLook = 0; // in real time
};

} // namespace Kvd::Features::DailyBonus::Presentation

#pragma once
#include "Purchases/IapModel.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/PlayerIdle.h"

namespace Kvd::Store::Model {

// Paces the attempts to open an offer by itself: at once when the player is idle on the Home page and the prices are
// loaded, and then once a second.
class HomePopupTimer {
public:
    HomePopupTimer(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<INavigationInteractor> navigation, std::shared_ptr<IIapModel> iap)
        : _root(std::move(root)), _navigator(std::move(navigator)), _navigation(std::move(navigation)),
          _iap(std::move(iap)) {}

    // Call it in every frame. A frame that is not allowed resets the timer.
    bool IsDue(bool isAllowed) {
        const double now = Application::Get().GetTime().unscaled;
        if (!isAllowed || !IsIdleAtHome())
            _lastAttempt.reset();
        else if (!_lastAttempt || now - *_lastAttempt >= 1)
            return (_lastAttempt = now).has_value();
        return false;
    }

private:
    bool IsIdleAtHome() const {
        return _navigation->activeCommonPage() == MainPages::Home && !_navigator->isSubscriptionPopupShown() &&
               _iap->hasProducts().value() && _root->GetDialogsCount(Ibo::UI::DialogsStack::common) > 0 &&
               IsPlayerIdle(*_root, *_navigator);
    }

    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<MetaNavigator> _navigator;
    const std::shared_ptr<INavigationInteractor> _navigation;
    const std::shared_ptr<IIapModel> _iap;
    std::optional<double> _lastAttempt; // in seconds of real time
};

} // namespace Kvd::Store::Model

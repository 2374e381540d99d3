#pragma once
#include "Purchases/IapModel.h"
#include "Shell/Navigation/IdleCheck.h"

namespace Kvd::Store::Model {

// Decides when an offer may open by itself: the player is idle on the Home page, and the prices are loaded.
class HomePopupTimer {
public:
    HomePopupTimer(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<INavigationInteractor> navigation, std::shared_ptr<IIapModel> iap)
        : _idle(std::move(root), navigator), _navigator(std::move(navigator)), _navigation(std::move(navigation)),
          _iap(std::move(iap)) {}

    // Call it once a frame, with whether the service's own conditions hold. It returns true at once when an offer may
    // open, and then once a second.
    bool IsDue(bool isAllowed = true) {
        return _idle.IsDue(isAllowed && MayAnnounce(*_navigator, *_navigation) && _iap->hasProducts().value());
    }

private:
    IdleCheck _idle;
    const std::shared_ptr<MetaNavigator> _navigator;
    const std::shared_ptr<INavigationInteractor> _navigation;
    const std::shared_ptr<IIapModel> _iap;
};

} // namespace Kvd::Store::Model

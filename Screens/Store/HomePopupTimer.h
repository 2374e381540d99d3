#pragma once
#include "Purchases/IapModel.h"
#include "Shell/Navigation/IdleCheck.h"

namespace Kvd::Store::Model {

// Decides when an offer may open by itself: the player is idle on the Home page, and the prices are loaded.
class HomePopupTimer {
public:
    HomePopupTimer(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<INavigationInteractor> navigation, std::shared_ptr<IIapModel> iap)
        : _idle(root, navigator), _root(std::move(root)), _navigator(std::move(navigator)),
          _navigation(std::move(navigation)), _iap(std::move(iap)) {}

    // Call it in every frame. While the player is idle, it returns true once a second.
    bool IsDue() {
        return _idle.IsDue() && MayAnnounceEvents(*_navigator, *_navigation) && _iap->hasProducts().value() &&
               _root->GetDialogsCount(Ibo::UI::DialogsStack::common) > 0;
    }
    // Call it when an offer is opened.
    void TakeVisit() const { _idle.TakeVisit(); }

private:
    IdleCheck _idle;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<MetaNavigator> _navigator;
    const std::shared_ptr<INavigationInteractor> _navigation;
    const std::shared_ptr<IIapModel> _iap;
};

} // namespace Kvd::Store::Model

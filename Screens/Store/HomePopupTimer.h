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

    // Call it in every frame. `open` is called once a second while an offer may open, and returns whether one has.
    template<std::predicate F> void TryOpen(F&& open) {
        _idle.TryOpen(VisitTurn::Request,
            [&] { return MayAnnounceEvents(*_navigator, *_navigation) && _iap->hasProducts().value() && open(); });
    }

private:
    IdleCheck _idle;
    const std::shared_ptr<MetaNavigator> _navigator;
    const std::shared_ptr<INavigationInteractor> _navigation;
    const std::shared_ptr<IIapModel> _iap;
};

} // namespace Kvd::Store::Model

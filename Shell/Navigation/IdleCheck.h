#pragma once
#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/PlayerIdle.h"

namespace Kvd::Ibo::UI::Meta {

// Paces a service that opens windows by itself: it is due as soon as the player is idle, and then once a second. Of
// several services, the first in MetaServicesOrder opens its window; the others are due when that has closed.
class IdleCheck final {
public:
    IdleCheck(std::shared_ptr<Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator)
        : _root(std::move(root)), _navigator(std::move(navigator)) {}

    // Call it once a frame, with whether the service's own conditions hold.
    bool IsDue(bool isAllowed = true) {
        const double now = Application::Get().GetTime().unscaled;
        const bool isIdle = isAllowed && IsPlayerIdle(*_root, *_navigator);
        if (isIdle && now < _nextCheck) return false;
        _nextCheck = isIdle ? now + 1 : now;
        return isIdle;
    }

private:
    std::shared_ptr<Root::IRootViewModel> _root;
    std::shared_ptr<MetaNavigator> _navigator;
    double _nextCheck = 0; // real time, in seconds
};

// Returns whether events and offers may announce themselves: the Home page is open, and no subscription popup.
inline bool MayAnnounce(const MetaNavigator& navigator, const NavigationInteractor& navigation) {
    return navigation.activeCommonPage() == MainPages::Home && !navigator.isSubscriptionPopupShown();
}

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::IdleCheck;
using Kvd::Ibo::UI::Meta::MayAnnounce;

#pragma once
#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/PlayerIdle.h"

namespace Kvd::Ibo::UI::Meta {

// Paces a service that opens windows by itself: it is due as soon as the player is idle, and then once a second.
class IdleCheck final {
public:
    IdleCheck(std::shared_ptr<Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator)
        : _root(std::move(root)), _navigator(std::move(navigator)) {}

    // Call it once a frame.
    bool IsDue() {
        const double now = Application::Get().GetTime().unscaled;
        const bool isIdle = IsPlayerIdle(*_root, *_navigator);
        if (isIdle && now < _nextCheck) return false;
        _nextCheck = isIdle ? now + 1 : now;
        return isIdle;
    }

private:
    std::shared_ptr<Root::IRootViewModel> _root;
    std::shared_ptr<MetaNavigator> _navigator;
    double _nextCheck = 0; // real time, in seconds
};

// Returns whether an event may announce itself: the player is idle on the Home page, and no subscription popup is due.
inline bool IsPlayerIdleAtHome(
    const Root::IRootViewModel& root, const MetaNavigator& navigator, const NavigationInteractor& navigation) {
    return navigation.activeCommonPage() == MainPages::Home && !navigator.isSubscriptionPopupShown() &&
           IsPlayerIdle(root, navigator);
}

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::IdleCheck;
using Kvd::Ibo::UI::Meta::IsPlayerIdleAtHome;

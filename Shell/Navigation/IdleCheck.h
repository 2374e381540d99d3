#pragma once
#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/PlayerIdle.h"

namespace Kvd::Ibo::UI::Meta {

// Decides when a service may open a window by itself: the player is idle, and this visit to the lobby has not had such
// a window yet. Lessons come first, as they open in the first idle frame, and then what the player was paid.
class IdleCheck final {
public:
    IdleCheck(std::shared_ptr<Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator)
        : _root(std::move(root)), _navigator(std::move(navigator)) {}

    // Call it once a frame, and say whether the window would show a payment. While the player is idle, it returns true
    // once a second.
    bool IsDue(bool showsPayment = false) {
        const bool isIdle = IsPlayerIdle(*_root, *_navigator) && !_navigator->isVisitTaken();
        const double now = Application::Get().GetTime().unscaled;
        _idleFrames = isIdle ? _idleFrames + 1 : 0;
        if (_idleFrames <= (showsPayment ? 1 : 2))
            _nextCheck = now;
        else if (now >= _nextCheck)
            return _nextCheck = now + 1, true;
        return false;
    }
    // Call it when a window is opened.
    void TakeVisit() const { _navigator->TakeVisit(); }

private:
    std::shared_ptr<Root::IRootViewModel> _root;
    std::shared_ptr<MetaNavigator> _navigator;
    int64_t _idleFrames = 0;
    double _nextCheck = 0; // real time, in seconds
};

// Returns whether an event may announce itself to an idle player: he is on the Home page, and no subscription popup is
// due.
inline bool MayAnnounceEvents(const MetaNavigator& navigator, const NavigationInteractor& navigation) {
    return navigation.activeCommonPage() == MainPages::Home && !navigator.isSubscriptionPopupShown();
}

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::IdleCheck;
using Kvd::Ibo::UI::Meta::MayAnnounceEvents;

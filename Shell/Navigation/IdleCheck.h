#pragma once
#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/PlayerIdle.h"

namespace Kvd::Ibo::UI::Meta {

// What opens by itself in a visit to the lobby, the most urgent first. Lessons come before all of it.
enum class VisitTurn {
    WakeUpCall,   // who misses it today loses what it pays; all others wait
    Payment,      // what the player was paid while he was away
    Announcement, // of a season or an event
    Request,      // offers, and questions to the player
};

// Lets a service open a window by itself: the player is idle, and this visit to the lobby has not had such a window
// yet. Only what this class lets through may open without being asked for.
class IdleCheck final {
public:
    IdleCheck(std::shared_ptr<Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator)
        : _root(std::move(root)), _navigator(std::move(navigator)) {}

    // Call it once a frame. While a window may open, `open` is called once a second: it opens one if there is any to
    // open, and returns whether it has.
    template<std::predicate F> void TryOpen(VisitTurn turn, F&& open) {
        const bool isInLobby = _root->GetDialogsCount(DialogsStack::common) > 0; // and it isn't loading any more
        const bool isIdle = isInLobby && IsPlayerIdle(*_root, *_navigator) && _navigator->mayAnnounce();
        const double now = Application::Get().GetTime().unscaled;
        _idleFrames = isIdle ? _idleFrames + 1 : 0;
        // Lessons open in the first idle frame, and each turn begins one frame after the one before.
        if (_idleFrames <= static_cast<int64_t>(turn) + 1)
            _nextCheck = now;
        else if (now >= _nextCheck) {
            _nextCheck = now + 1;
            if (open()) _navigator->TakeVisit();
        }
    }

private:
    std::shared_ptr<Root::IRootViewModel> _root;
    std::shared_ptr<MetaNavigator> _navigator;
    int64_t _idleFrames = 0;
    double _nextCheck = 0; // real time, in seconds
};

// Nobody is invited to an event that ends sooner.
constexpr TimeSpan ShortestEvent = 3 * TimeSpan::Hour;

// Returns whether an event may announce itself to an idle player: he is on the Home page, and no subscription popup is
// due.
inline bool MayAnnounceEvents(const MetaNavigator& navigator, const NavigationInteractor& navigation) {
    return navigation.activeCommonPage() == MainPages::Home && !navigator.isSubscriptionPopupShown();
}

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::IdleCheck;
using Kvd::Ibo::UI::Meta::MayAnnounceEvents;
using Kvd::Ibo::UI::Meta::ShortestEvent;
using Kvd::Ibo::UI::Meta::VisitTurn;

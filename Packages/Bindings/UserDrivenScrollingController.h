#pragma once
#include "Ui/ScrollRect.h"

namespace Kvd::Mvvm {

// Keeps the player from scrolling for as long as it exists.
class UserDrivenScrollingController {
public:
    explicit UserDrivenScrollingController(ScrollRect& target)
        : _target(&target), _horizontal(std::exchange(target.horizontal, false)),
          _vertical(std::exchange(target.vertical, false)) {
        for (const Handle<Scrollbar>& bar : {target.horizontalScrollbar, target.verticalScrollbar}) {
            if (!bar || !bar->interactable()) continue;
            bar->interactable(false);
            _bars.push_back(bar);
        }
    }
    UserDrivenScrollingController(const UserDrivenScrollingController&) = delete;
    UserDrivenScrollingController& operator=(const UserDrivenScrollingController&) = delete;
    ~UserDrivenScrollingController() {
        if (_target) {
            _target->horizontal = _horizontal;
            _target->vertical = _vertical;
        }
        for (const Handle<Scrollbar>& bar : _bars)
            if (bar) bar->interactable(true);
    }

    // Does the player scroll this way at other times?
    bool Supports(Axis axis) const { return axis == Axis::Horizontal ? _horizontal : _vertical; }

private:
    Handle<ScrollRect> _target;
    bool _horizontal, _vertical;
    std::vector<Handle<Scrollbar>> _bars; // that are off because of it
};

} // namespace Kvd::Mvvm

#pragma once
#include "Diagnostics/Log.h"
#include "Streams/Subject.h"
#include "Text/Format.h"

namespace Kvd::Fyr::UI::Game {

// Something that a view moves from one named marker to another. Not used by the game.
struct IMovingObjectWithVfxMarkers {
    virtual ~IMovingObjectWithVfxMarkers() = default;
    virtual const Subject<>& onAnimationStart() const = 0;
    virtual const Subject<>& onAnimationComplete() const = 0;
    // Return the name of its own marker, from a pattern with {0}.
    virtual String FormatStartMarker(const String& pattern) const = 0;
    virtual String FormatEndMarker(const String& pattern) const = 0;
};

// The icon of a condition of the match. Its markers are numbered by its index. Not used by the game.
class GameplayConditionVfxViewModel final : public IMovingObjectWithVfxMarkers, public IDisposable {
public:
    GameplayConditionVfxViewModel(int32_t index, String icon) : index(index), icon(std::move(icon)) {}

    const Subject<>& onAnimationStart() const override { return _onAnimationStart; }
    const Subject<>& onAnimationComplete() const override { return _onAnimationComplete; }
    String FormatStartMarker(const String& pattern) const override { return Format(pattern, index); }
    String FormatEndMarker(const String& pattern) const override { return Format(pattern, index); }

    void Dispose() override {
        _onAnimationStart.OnCompleted();
        _onAnimationComplete.OnCompleted();
        LOG(Warn, "GameplayConditionVfxViewModel DISPOSE");
    }

    const int32_t index;
    const String icon;

private:
    Subject<> _onAnimationStart, _onAnimationComplete;
};

} // namespace Kvd::Fyr::UI::Game

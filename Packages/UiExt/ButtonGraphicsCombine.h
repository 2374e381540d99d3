#pragma once
#include "Streams/CompositeDisposable.h"
#include "Ui/Graphic.h"

#include <list>

namespace Kvd::UiExt {

// A button's target graphic that passes each tint on to other graphics. Not used by the game.
class ButtonGraphicsCombine final : public Graphic {
public:
    List<Handle<Graphic>> images;

    void CrossFadeColor(const Color& target, float duration, bool ignoresTimeScale, bool withOpacity) override;
    // Adds graphics that take the last tint at once, and follow it until the result is disposed. Registrations are
    // counted.
    Disposable SetExtraGraphics(const List<Handle<Graphic>>& graphics);

private:
    struct CrossFadeData {
        Color targetColor;
        bool useAlpha;
    };

    std::optional<CrossFadeData> _data;
    std::list<std::vector<Handle<Graphic>>> _extras;
};
DESCRIBED(ButtonGraphicsCombine)

// Lets graphics of an inner view take part in the tints of the nearest ButtonGraphicsCombine above, while it is active.
// Not used by the game.
class GraphicCollectionRelayView final : public Component {
public:
    List<Handle<Graphic>> graphics;

private:
    void OnEnable() override;
    void OnDisable() override;

    Disposable _registration;
};
DESCRIBED(GraphicCollectionRelayView)

} // namespace Kvd::UiExt

#pragma once
#include "Streams/ReactiveProperty.h"
#include "Ui/RectTransform.h"

namespace Kvd::UiExt {

enum class Visibility { Hidden, Partial, Full };
// Returns how much of the rectangle lies within the nearest mask above it, or within the screen if there is none.
Visibility GetVisibility(const RectTransform& element);

// Reports that of its own rectangle each frame. Both flags are false while it is inactive. Not used by the game.
class UIElementVisibilityService final : public Component, public IUpdate {
public:
    const ReadOnlyReactiveProperty<bool>& isFullyVisible() const { return _isFullyVisible; }
    const ReadOnlyReactiveProperty<bool>& isPartialVisible() const { return _isPartialVisible; }

private:
    void Update() override { Report(GetVisibility(Object().RequireComponent<RectTransform>())); }
    void OnDisable() override { Report(Visibility::Hidden); }
    void Report(Visibility visibility);

    ReactiveProperty<bool> _isFullyVisible, _isPartialVisible;
};
DESCRIBED(UIElementVisibilityService)

} // namespace Kvd::UiExt

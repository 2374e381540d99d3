/*
 * Shows an object's state by its glow, outline and opening sound, and swings the lid open over
 * several updates once it is used.
 */
#include "Rooms/InteractiveObjects/InteractiveObjectView.h"

#include "Core/Views/ThroughWalls.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(
    InteractiveObjectView, BASE(Component) FIELDS(interactiveGlow, outline, lid, openAngles, openDuration, opening))

void InteractiveObjectView::Show(InteractiveObjectState state, bool isOutlined) {
    const bool wasUsed = std::exchange(_isUsed, state == InteractiveObjectState::Used);
    // Show may be called again with the same state; the sound plays only on the change to used.
    if (opening && _isUsed && !wasUsed) opening->Play();
    interactiveGlow->activeSelf(state == InteractiveObjectState::Interactive);
    if (outline->activeSelf() == isOutlined) return;
    outline->activeSelf(isOutlined);
    OutlineThroughWalls(Object(), isOutlined ? OutlineKind::Aim : OutlineKind::None);
}

void InteractiveObjectView::Update() {
    if (!_isUsed || _opened == 1) return;
    _opened = std::min(_opened + Application::Get().GetTime().delta / openDuration, 1.f);
    // The lid starts fast and slows down: at half the time, 0.5 * 1.5 gives 0.75 of the angles.
    lid->transform.localEulerAngles(openAngles * (_opened * (2 - _opened)));
}

} // namespace Gameplay

#pragma once
#include "Hero/Controls/TouchBase.h"

namespace Kvd::Qel::Gameplay {

// The movement stick. Its centre is wherever a finger lands on its object's rectangle.
struct TouchJoystick final : TouchBase, IPointerDownHandler, IUpdate {
    bool isDragging() const { return _isDragging; }
    // Takes the finger without any check.
    void StartDrag(int32_t pointerId, Vector2 position);

    Handle<SceneObject> pivotImage;    // the base; it rests at the origin of its parent
    Handle<SceneObject> joystickImage; // the knob; may be none
    Handle<SceneObject> widthSetter;   // its distance from its parent is the stick's radius
    int32_t joystickID = 0;            // its slot in the controller, 0 or 1

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void Update() override;

    std::optional<int32_t>& Finger() const { return touchController->touchJoystickIDs.at(joystickID); }
    void Release();
    // `offset` is in pixels from the centre, at most the radius.
    void Show(Vector2 offset);
    float Radius() const;

    Vector2 _centerPos;
};
DESCRIBED(TouchJoystick)

} // namespace Kvd::Qel::Gameplay

using Kvd::Qel::Gameplay::TouchJoystick;

#include "Hero/Controls/TouchBase.h"

#include "Types/Describe.h"

namespace Kvd::Qel::Gameplay {

DESCRIBE(TouchController, BASE(Component))
DESCRIBE(AxisOption, VALUES(Both, OnlyHorizontal, OnlyVertical))
DESCRIBE(TouchBase, BASE(Component) FIELDS(axesToUse, horizontalAxisName, verticalAxisName, touchController))

bool TouchController::IsPointerIdFree(int32_t pointerId) const {
    return touchPadID != pointerId && std::ranges::count(touchJoystickIDs, std::optional(pointerId)) == 0;
}

void TouchController::Reset() {
    touchJoystickIDs = {};
    touchPadID.reset();
}

void TouchBase::Init(Ref<GameplayCommonRef> config, const ReactiveProperty<int32_t>& sensitivity) {
    _config = config;
    _sensitivitySubscription =
        sensitivity.Subscribe([this](int32_t percent) { _settingsSensitivityFactor = percent / 100.f + 0.5f; });
}

void TouchBase::OnEnable() {
    VirtualControls& controls = Input::Get().controls;
    if (axesToUse != AxisOption::OnlyVertical) _horizontalAxis = controls.RegisterAxis(horizontalAxisName);
    if (axesToUse != AxisOption::OnlyHorizontal) _verticalAxis = controls.RegisterAxis(verticalAxisName);
}

void TouchBase::OnDisable() {
    Input::Get().controls.UnregisterAxis(horizontalAxisName);
    Input::Get().controls.UnregisterAxis(verticalAxisName);
}

void TouchBase::WriteAxes(Vector2 value) const {
    if (_horizontalAxis) _horizontalAxis->value = value.x;
    if (_verticalAxis) _verticalAxis->value = value.y;
}

const Touch* TouchBase::FindTouch(std::optional<int32_t> fingerId) {
    const auto& touches = Input::Get().Touches();
    const auto found = std::ranges::find_if(touches, [&](const Touch& touch) { return touch.fingerId == fingerId; });
    return found == touches.end() ? nullptr : &*found;
}

} // namespace Kvd::Qel::Gameplay

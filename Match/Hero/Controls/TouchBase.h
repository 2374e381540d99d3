#pragma once
#include "Records/Forward/Combat.h"
#include "Scene/Component.h"
#include "Streams/ReactiveProperty.h"
#include "Ui/Events.h"

namespace Kvd::Qel::Gameplay {

// Records which finger each control holds, so that no finger drives two.
struct TouchController final : Component {
    bool IsPointerIdFree(int32_t pointerId) const;
    void Reset();

    std::array<std::optional<int32_t>, 2> touchJoystickIDs;
    std::optional<int32_t> touchPadID;
};
DESCRIBED(TouchController)

enum class AxisOption : int32_t { Both, OnlyHorizontal, OnlyVertical };
DESCRIBED(AxisOption)

// An on-screen control that writes two virtual axes. They are registered while it is enabled.
struct TouchBase : Component, IPointerUpHandler {
    // The control does nothing before this call. `sensitivity` is the player's setting, from 0 to 100.
    void Init(Ref<GameplayCommonRef> config, const ReactiveProperty<int32_t>& sensitivity);

    // Factor of the player's sensitivity setting, from 0.5 to 1.5.
    float settingsSensitivityFactor() const { return _settingsSensitivityFactor; }

    AxisOption axesToUse{};
    String horizontalAxisName = "Horizontal", verticalAxisName = "Vertical";
    Handle<TouchController> touchController;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { _sensitivitySubscription.Dispose(); }

    void WriteAxes(Vector2 value) const;
    // Returns nullptr when the finger is not on the screen.
    static const Touch* FindTouch(std::optional<int32_t> fingerId);

    Ref<GameplayCommonRef> _config;
    Vector2 _lastPos, _smoothVelocity; // in pixels
    bool _isDragging = false;

private:
    std::shared_ptr<VirtualAxis> _horizontalAxis, _verticalAxis;
    float _settingsSensitivityFactor = 1;
    Disposable _sensitivitySubscription;
};
DESCRIBED(TouchBase)

} // namespace Kvd::Qel::Gameplay

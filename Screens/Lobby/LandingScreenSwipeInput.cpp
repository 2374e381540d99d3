#include "Screens/Lobby/LandingScreenLookControllers.h"
#include "Types/Describe.h"
#include "Ui/Events.h"
#include "Ui/RectTransform.h"
#include "UiExt/ScreenInfo.h"

namespace Kvd::UI::Meta {

// An area of a screen where a sideways drag turns the lobby's camera or the hero in front.
class LandingScreenSwipeInput final : public Component,
                                      public IBeginDragHandler,
                                      public IDragHandler,
                                      public IEndDragHandler {
public:
    enum class TargetType : int32_t { Camera, Character };

    TargetType _target = TargetType::Camera;
    float _sensitivity = 8; // the value that a drag of one inch sends

private:
    ILandingScreenLookController* targetController() const {
        if (_target == TargetType::Character) return LandingScreenCharacterRotator::instance.Get();
        return LandingScreenCameraController::instance.Get();
    }

    void OnDisable() override {
        if (_isDragging) OnEndDrag({}); // or what is turned would stay so
    }

    void OnBeginDrag(const PointerEvent&) override {
        _isDragging = true;
        if (auto* controller = targetController()) controller->StartDrag();
    }

    void OnDrag(const PointerEvent& event) override {
        auto* controller = targetController();
        if (!controller) return;
        const RectTransform& area = Object().RequireComponent<RectTransform>();
        const auto corners = area.WorldCorners();
        const float inches = (corners[2].x - corners[0].x) / ScreenTools::ScreenInfo::xdpi();
        const float width = area.rect().Size().x;
        const float value = width > 0 ? inches * event.delta.x / width : 0;
        controller->OnDrag((_target == TargetType::Character ? -value : value) * _sensitivity);
    }

    void OnEndDrag(const PointerEvent&) override {
        _isDragging = false;
        if (auto* controller = targetController()) controller->EndDrag();
    }

    bool _isDragging = false;
};
DESCRIBED(LandingScreenSwipeInput::TargetType)
DESCRIBE(LandingScreenSwipeInput::TargetType, VALUES(Camera, Character))
DESCRIBE(LandingScreenSwipeInput, BASE(Component) FIELDS(_target, _sensitivity))

} // namespace Kvd::UI::Meta

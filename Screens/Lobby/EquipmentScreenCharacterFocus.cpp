#include "Scene/Application.h"
#include "Screens/Lobby/LandingScreenLookControllers.h"
#include "Types/Describe.h"
#include "Ui/RectTransform.h"
#include "UiExt/ScreenInfo.h"

// On the virtual camera of the equipment page: puts the hero in the middle of the area that the page has tagged for
// him.
class EquipmentScreenCharacterFocus final : public Component, public IUpdate {
public:
    static constexpr std::string_view TargetRectTag = "EquipmentScreenCharacterFrame";

    void SetTargetHero(const Handle<SceneObject>& hero) const {
        const auto points = hero->GetComponentsInChildren<Kvd::LandingScreen::LandingScreenCameraFocusPoints>();
        if (!points.empty()) Object().RequireComponent<FramingTransposer>().follow = points[0]->cameraFollowPoint;
    }

private:
    void Update() override {
        if (!_targetRect)
            for (RectTransform* area : Application::Get().FindComponents<RectTransform>())
                if (area->Object().tag == TargetRectTag) _targetRect = area;
        const float width = Kvd::ScreenTools::ScreenInfo::resolution().x;
        if (!_targetRect || width <= 0) return;
        const auto corners = _targetRect->WorldCorners();
        Object().RequireComponent<FramingTransposer>().screenX = (corners[0].x + corners[2].x) / 2 / width;
    }

    Handle<RectTransform> _targetRect;
};
DESCRIBE(EquipmentScreenCharacterFocus, BASE(Component) ACTIONS(SetTargetHero))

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
        if (!points.empty()) Object().GetComponent<FramingTransposer>()->follow = points[0]->cameraFollowPoint;
    }

private:
    // The area is measured once, and again when the page has been opened anew.
    void Update() override {
        if (_targetRect) return;
        for (RectTransform* area : Application::Get().FindComponents<RectTransform>()) {
            if (area->Object().tag != TargetRectTag) continue;
            _targetRect = area;
            const auto corners = area->WorldCorners();
            Object().GetComponent<FramingTransposer>()->screenX =
                (corners[0].x + corners[2].x) / 2 / Kvd::ScreenTools::ScreenInfo::resolution().x;
            return;
        }
    }

    Handle<RectTransform> _targetRect;
};
DESCRIBE(EquipmentScreenCharacterFocus, BASE(Component) ACTIONS(SetTargetHero))

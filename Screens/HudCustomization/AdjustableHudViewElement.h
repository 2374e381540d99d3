#pragma once
#include "Scene/SceneObject.h"
#include "Screens/HudCustomization/HudCustomizationModel.h"
#include "Ui/RectTransform.h"

namespace Kvd::Features::Gameplay::HudCustomization {

// An element that the player may move, scale and fade. Its object needs a CanvasGroup.
struct AdjustableHudViewElement : Component {
    String elementName() const { return Object().name; }
    HudElementModel Read() const;
    // Its centre stays in the screen: the player may have placed it on a wider one.
    void Apply(const HudElementModel& model, const RectTransform& screen) const;
};
DESCRIBED(AdjustableHudViewElement)

// The root of a HUD with such elements.
struct AdjustableHudView final : Component {
    std::vector<AdjustableHudViewElement*> elements() const {
        return Object().GetComponentsInChildren<AdjustableHudViewElement>(true);
    }
};
DESCRIBED(AdjustableHudView)

} // namespace Kvd::Features::Gameplay::HudCustomization

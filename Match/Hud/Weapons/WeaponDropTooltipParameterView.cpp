#include "Hud/Elements/Widgets.h"

namespace Gameplay::HUD {

// A row of a weapon's card, with a mark for better, worse or equal. Not used by the game.
struct WeaponDropTooltipParameterView final : Component {
    void SetData(const String& parameterName, const String& valueText, float difference) const {
        nameLabel->text(parameterName);
        valueLabel->text(valueText);
        plus->activeSelf(difference > 0);
        minus->activeSelf(difference < 0);
        neutral->activeSelf(difference == 0);
    }

    Handle<Label> nameLabel, valueLabel;
    Handle<SceneObject> plus, minus, neutral;
};
DESCRIBED(WeaponDropTooltipParameterView)
DESCRIBE(WeaponDropTooltipParameterView, BASE(Component) FIELDS(nameLabel, valueLabel, plus, minus, neutral))

} // namespace Gameplay::HUD

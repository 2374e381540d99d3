#pragma once

namespace Kvd::Features::Gameplay::Abilities {

enum class SelectAbilityDialogCaption : int32_t { Common, Medic };

// The appearance of the dialog in which the player chooses an ability.
struct SelectAbilityDialogParameters {
    // The default appearance.
    static const std::shared_ptr<SelectAbilityDialogParameters> Default;

    SelectAbilityDialogCaption caption{};
};
inline const std::shared_ptr<SelectAbilityDialogParameters> SelectAbilityDialogParameters::Default =
    std::make_shared<SelectAbilityDialogParameters>();

} // namespace Kvd::Features::Gameplay::Abilities

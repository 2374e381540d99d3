#pragma once

namespace Kvd::Features::Gameplay::Abilities {

enum class SelectAbilityDialogCaption : int32_t { Common, Medic };

// How the dialog looks in which the player chooses an ability.
struct SelectAbilityDialogParameters {
    // What it is without a word.
    static const std::shared_ptr<SelectAbilityDialogParameters> Default;

    SelectAbilityDialogCaption caption{};
};
inline const std::shared_ptr<SelectAbilityDialogParameters> SelectAbilityDialogParameters::Default =
    std::make_shared<SelectAbilityDialogParameters>();

} // namespace Kvd::Features::Gameplay::Abilities

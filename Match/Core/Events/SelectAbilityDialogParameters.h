#pragma once
#include "Records/Forward/Combat.h"

namespace Kvd::Features::Gameplay::Abilities {

enum class SelectAbilityDialogCaption : int32_t { Common, Medic };

// How the player chooses an ability.
struct SelectAbilityDialogParameters {
    // The usual choice between abilities of the room.
    static const std::shared_ptr<SelectAbilityDialogParameters> Default;

    SelectAbilityDialogCaption caption{};
    Ref<AbilityTagRef> abilityTagRef; // all that are offered have it; none for the tags of the room
};
inline const std::shared_ptr<SelectAbilityDialogParameters> SelectAbilityDialogParameters::Default =
    std::make_shared<SelectAbilityDialogParameters>();

} // namespace Kvd::Features::Gameplay::Abilities

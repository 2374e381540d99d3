#pragma once
#include "Records/Forward/Items.h"

namespace Kvd::Tutorial::Presentation {

// Selections that screens share with the tutorial. There is one per meta scope.
struct TutorialContext {
    struct ArmoryScreen {
        Ref<WeaponGroupRef> selectedWeaponGroup;
        Ref<WeaponSkinRef> selectedWeaponSkin;
    };

    ArmoryScreen armoryScreen;
};

} // namespace Kvd::Tutorial::Presentation

using Kvd::Tutorial::Presentation::TutorialContext;

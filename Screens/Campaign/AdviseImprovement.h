#pragma once
#include "DI/OwnScope.h"
#include "Localization/Localization.h"
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::Feature::Regions::Presentation {

// Names what makes the player stronger and can be afforded now.
struct Advice {
    LocalizedStringId text;        // for a label that is bound to a view model with the equipped `hero`
    std::optional<MainPages> page; // where to do it; none when there is nothing
};
Advice AdviseImprovement(const OwnScope& scope, bool isHeroFirst, LocalizedStringId otherwise);

} // namespace Kvd::Feature::Regions::Presentation

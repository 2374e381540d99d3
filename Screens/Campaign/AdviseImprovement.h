#pragma once
#include "DI/OwnScope.h"
#include "Localization/Localization.h"

namespace Kvd::Feature::Regions::Presentation {

// Returns the text that names what makes the player stronger and can be afforded now. A label shows it that is bound to
// a view model with the equipped `hero`.
LocalizedStringId AdviseImprovement(const OwnScope& scope, bool isHeroFirst, LocalizedStringId otherwise);

} // namespace Kvd::Feature::Regions::Presentation

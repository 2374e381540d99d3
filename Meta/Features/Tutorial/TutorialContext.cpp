#include "Tutorial/TutorialContext.h"

#include "Rules/MetaScopeEntry.h"

namespace Kvd::Tutorial::Presentation {

static const MetaScopeEntry tutorialContextRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<TutorialContext>([](Jub::DI::IScope&) { return std::make_shared<TutorialContext>(); });
});

} // namespace Kvd::Tutorial::Presentation

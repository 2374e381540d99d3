#include "Tutorial/TutorialContext.h"

#include "Rules/MetaScopeEntry.h"

namespace Kvd::Tutorial::Presentation {

static const MetaScopeEntry tutorialContextRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Register<TutorialContext>([](Jub::DI::IScope&) { return std::make_shared<TutorialContext>(); }).ReuseScope();
});

} // namespace Kvd::Tutorial::Presentation

#include "Tutorial/TutorialContext.h"

#include "Rules/MetaRegistration.h"

namespace Kvd::Tutorial::Presentation {

static const MetaRegistration tutorialContextRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Register<TutorialContext>([](Jub::DI::IScope&) { return std::make_shared<TutorialContext>(); }).ReuseScope();
});

} // namespace Kvd::Tutorial::Presentation

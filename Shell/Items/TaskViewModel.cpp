#include "Shell/Items/TaskViewModel.h"

#include "Rules/MetaScopeEntry.h"
#include "Shell/Common/TextFormatUtils.h"

namespace Kvd::Tasks::Presentation {

DESCRIBE(TaskViewModel, BASE(Mvvm::IVersioned) PROPERTIES(currentValue, targetValue, delta, timeLeftSpan, timeLeft)
                            IMMUTABLE(currentValue, targetValue, delta) VOLATILE(timeLeftSpan, timeLeft))

static const MetaScopeEntry taskRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.BindFactory<TaskViewModelFactory, TaskViewModel>(); });

String TaskViewModel::timeLeft() const { return TextFormatUtils::FormatTimeLeftLong(timeLeftSpan(), *_localization); }

} // namespace Kvd::Tasks::Presentation

#include "DI/BindDelegate.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Screens/Quests/QuestsWindowProvider.h"

namespace Kvd::Quests::Presentation {

static const MetaScopeEntry questsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    using UI::Meta::QuestsWindowProvider;
    BindFactories<QuestViewModelFactory, QuestPoolViewModelFactory, QuestPoolGroupViewModelFactory,
        QuestScreenViewModelFactory>(scope);
    scope.Bind<QuestsWindowProvider>();
    BindMethod<ShowQuestsWindow>(scope, &QuestsWindowProvider::ShowQuestsWindow);
});

} // namespace Kvd::Quests::Presentation

#include "DI/BindDelegate.h"
#include "Screens/ExchangeEvents/ExchangeEventWindowsProvider.h"
#include "Screens/ExchangeEvents/ExchangeEventsService.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::ExchangeEvents::Presentation {

static void AddExchangeEventsFeature(Jub::DI::IScopeConfiguration& scope) {
    using Windows = ExchangeEventWindowsProvider;
    BindFactories<ExchangeEventViewModelFactory, ExchangeEventWindowViewModelFactory,
        ExchangeEventPopupViewModelFactory>(scope);
    scope.Bind<Windows>();
    BindMethod<ShowExchangeEvent>(scope, &Windows::ShowExchangeEvent);
    BindMethod<ShowExchangeEventPopup>(scope, &Windows::ShowExchangeEventPopup);
    BindMethod<ShowExchangeEventRules>(scope, &Windows::ShowExchangeEventRules);
    BindMethod<ShowExchangeEventLastCall>(scope, &Windows::ShowExchangeEventLastCall);
    BindMethod<ShowExchangeEventEnd>(scope, &Windows::ShowExchangeEventEnd);
    BindMetaService<ExchangeEventsService>(scope);
}

static const MetaScopeEntry exchangeEventsRegistration(AddExchangeEventsFeature);
static const ShowsOnLanding<LandingExchangeEventViewModel> exchangeEventButton(LandingPlace::Left, 40);

} // namespace Kvd::ExchangeEvents::Presentation

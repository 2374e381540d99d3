#pragma once
#include "Localization/Localization.h"
#include "Records/GameConfig.h"
#include "Screens/ExchangeEvents/ExchangeEventEntries.h"
#include "Screens/ExchangeEvents/ExchangeEventWindowViewModel.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"

namespace Kvd::ExchangeEvents::Presentation {

// Opens all dialogs of exchange events. Each task completes when its dialog has closed.
class ExchangeEventWindowsProvider final : public std::enable_shared_from_this<ExchangeEventWindowsProvider> {
public:
    ExchangeEventWindowsProvider(std::shared_ptr<MetaModel> meta, ExchangeEventWindowViewModelFactory makeWindow,
        ExchangeEventPopupViewModelFactory makePopup, std::shared_ptr<Ibo::UI::Root::IRootViewModel> root,
        ShowGenericWindowViewModel showFilledWindow, ShowGenericWindow showGenericWindow,
        std::shared_ptr<ILocalization> localization)
        : _meta(std::move(meta)), _rules(_meta->rules.Get<ExchangeEventsRules>()),
          _config(_meta->rules.configRef.exchangeEventsCommonConfigRef), _makeWindow(std::move(makeWindow)),
          _makePopup(std::move(makePopup)), _root(std::move(root)), _showFilledWindow(std::move(showFilledWindow)),
          _showGenericWindow(std::move(showGenericWindow)), _localization(std::move(localization)) {}

    // When the event's window is open already, only its tab changes. The window of another event is closed.
    Async<> ShowExchangeEvent(ExchangeEventId id, ExchangeEventWindowTab tab, CancellationToken token);
    Async<> ShowExchangeEventPopup(ExchangeEventId id, const CancellationToken& token) const {
        return _root->ShowDialog(_makePopup(id), true, token);
    }
    Async<> ShowExchangeEventRules(ExchangeEventId id, const CancellationToken& token) const;
    Async<> ShowExchangeEventLastCall(ExchangeEventId id, CancellationToken token);
    Async<> ShowExchangeEventEnd(CancellationToken token);

private:
    struct OpenWindow {
        std::shared_ptr<ExchangeEventWindowViewModel> viewModel;
        Async<> closed;
    };

    std::shared_ptr<MetaModel> _meta;
    const ExchangeEventsRules& _rules;
    Ref<ExchangeEventsCommonConfigRef> _config;
    ExchangeEventWindowViewModelFactory _makeWindow;
    ExchangeEventPopupViewModelFactory _makePopup;
    std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    ShowGenericWindowViewModel _showFilledWindow;
    ShowGenericWindow _showGenericWindow;
    std::shared_ptr<ILocalization> _localization;
    std::weak_ptr<OpenWindow> _open; // owned by the call that opened it, so it ends on every exit
};

} // namespace Kvd::ExchangeEvents::Presentation

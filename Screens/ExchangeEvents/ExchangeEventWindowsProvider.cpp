#include "Screens/ExchangeEvents/ExchangeEventWindowsProvider.h"

#include "Screens/LiveEvents/RulesWindow.h"
#include "Shell/Common/TextFormatUtils.h"

namespace Kvd::ExchangeEvents::Presentation {

Async<> ExchangeEventWindowsProvider::ShowExchangeEvent(
    ExchangeEventId id, ExchangeEventWindowTab tab, CancellationToken token) {
    if (_rules.IsInactive(id)) co_return;
    std::shared_ptr<OpenWindow> open = _open.lock();
    if (open && open->viewModel->exchangeEvent->exchangeEventId == id && !open->viewModel->closeRequested()) {
        open->viewModel->tab(tab);
        const Async<> closed = std::exchange(open, nullptr)->closed;
        co_await closed.Ended();
        co_return;
    }
    if (open) open->viewModel->Close();
    const std::shared_ptr<ExchangeEventWindowViewModel> window = _makeWindow(id);
    window->tab(tab);
    _open = open = std::make_shared<OpenWindow>(window, _root->ShowDialog(window, true, token));
    const Disposable closing([&] { window->SetClosed(); }); // a cancelled dialog gets no such call
    co_await open->closed;
}

Async<> ExchangeEventWindowsProvider::ShowExchangeEventRules(ExchangeEventId id, const CancellationToken& token) const {
    const ExchangeEventVisualRef& visual = *_rules.GetExchangeEventRef(id)->visualRef;
    return _showFilledWindow(
        RulesWindow(visual.lidRulesHeader, visual.lidRulesDescription, _config->rulesButtonLid), token);
}

Async<> ExchangeEventWindowsProvider::ShowExchangeEventLastCall(ExchangeEventId id, CancellationToken token) {
    Map<String, String> parameters;
    if (const auto progress = _rules.GetLastCallStatusTaskProgress(id); progress && progress->nextUpdateTime)
        parameters.Add("timeLeft",
            TextFormatUtils::FormatTimeLeftLong(*progress->nextUpdateTime - _meta->rules.utcTime(), *_localization));
    co_await _showGenericWindow(_config->lastCallWindowRef, Ibo::UI::DialogsStack::dialogs, parameters, token);
}

Async<> ExchangeEventWindowsProvider::ShowExchangeEventEnd(CancellationToken token) {
    co_await _showGenericWindow(_config->completeWindowRef, Ibo::UI::DialogsStack::dialogs, {}, token);
}

} // namespace Kvd::ExchangeEvents::Presentation

#include "Mvvm/NavigationStack.h"

#include "Types/Exception.h"

namespace Kvd::Mvvm {

static void TellLeft(const std::shared_ptr<IRoutable>& routable) {
    if (auto* handler = dynamic_cast<INavigatedFromHandler*>(routable.get())) handler->OnNavigatedFrom();
}

void NavigationStack::TellTop() {
    const std::shared_ptr<IRoutable> top = current();
    if (auto* handler = dynamic_cast<INavigatedToHandler*>(top.get())) handler->OnNavigatedTo();
    if (top != current()) return; // which has gone on meanwhile
    for (size_t i = _stack.size() - 1; i-- > 0;)
        if (auto* host = dynamic_cast<INavigationHost*>(_stack[i].get())) return host->OnNavigated(top);
    if (_host) _host->OnNavigated(top);
}

void NavigationStack::NavigateTo(std::shared_ptr<IRoutable> routable) {
    _stack.push_back(std::move(routable));
    TellTop();
}

void NavigationStack::NavigateReplace(std::shared_ptr<IRoutable> routable) {
    if (const auto top = current()) TellLeft(top);
    _stack.clear();
    NavigateTo(std::move(routable));
}

void NavigationStack::NavigateBack() {
    if (_stack.empty()) throw InvalidOperationException("Navigation stack is not initialized.");
    if (_stack.size() == 1) throw InvalidOperationException("Navigation stack cannot be empty");
    const std::shared_ptr<IRoutable> left = std::move(_stack.back());
    _stack.pop_back();
    TellLeft(left);
    if (!_stack.empty()) TellTop();
}

void NavigationStack::Clear() {
    while (!_stack.empty()) {
        const std::shared_ptr<IRoutable> top = std::move(_stack.back());
        _stack.pop_back();
        TellLeft(top);
    }
}

} // namespace Kvd::Mvvm

#pragma once
#include "Types/List.h"

namespace Kvd::Mvvm {

// A view model that can stand on a navigation stack. Not used by the game.
struct IRoutable {
    virtual ~IRoutable() = default;
};

// Notified when it comes to the top of the stack, and when it is taken off. Not used by the game.
struct INavigatedToHandler {
    virtual void OnNavigatedTo() = 0;

protected:
    ~INavigatedToHandler() = default;
};
// Not used by the game.
struct INavigatedFromHandler {
    virtual void OnNavigatedFrom() = 0;

protected:
    ~INavigatedFromHandler() = default;
};

// Shows what comes to the top somewhere above it. Not used by the game.
struct INavigationHost {
    virtual void OnNavigated(const std::shared_ptr<IRoutable>& routable) = 0;

protected:
    ~INavigationHost() = default;
};

// The pages that the player has opened, one above the other; he goes back through them. Not used by the game.
class NavigationStack {
public:
    // The host is notified when there is none on the stack below the top. It must outlive this.
    explicit NavigationStack(INavigationHost* host = nullptr) : _host(host) {}

    // The page on top; nullptr when none is open.
    std::shared_ptr<IRoutable> current() const { return _stack.empty() ? nullptr : _stack.back(); }
    // The open pages, from the bottom to the top.
    const std::vector<std::shared_ptr<IRoutable>>& stack() const { return _stack; }

    void NavigateTo(std::shared_ptr<IRoutable> routable);
    // Replaces all pages by this one. Only the top page is notified that it closes.
    void NavigateReplace(std::shared_ptr<IRoutable> routable);
    bool CanNavigateBack() const { return _stack.size() > 1; }
    void NavigateBack();
    void Clear();

private:
    void TellTop();

    std::vector<std::shared_ptr<IRoutable>> _stack;
    INavigationHost* _host;
};

} // namespace Kvd::Mvvm

#pragma once
#include "Streams/ReactiveProperty.h"

namespace Engine {

// A command that its subscribers carry out. Executing it does nothing while it can't be executed. Copies are the same
// command.
template<class T = Unit> class ReactiveCommand : public Observable<T> {
public:
    ReactiveCommand() : ReactiveCommand(Observable<bool>::Empty()) {}
    // Makes a command that can be executed until the stream says otherwise.
    explicit ReactiveCommand(const Observable<bool>& canExecute)
        : Observable<T>(Subject<T>()), _canExecute(canExecute.StartWith(true)) {}

    const ReadOnlyReactiveProperty<bool>& CanExecute() const { return _canExecute; }

    void Execute(T value) const {
        if (_canExecute.value()) Core().Next(&value);
    }
    void Execute() const requires std::same_as<T, Unit>
    {
        Execute(Unit());
    }

    void Dispose() const {
        _canExecute.Dispose();
        Core().End(nullptr);
    }
    bool IsDisposed() const { return Core().IsEnded(); }

private:
    Subscribers& Core() const { return static_cast<Subscribers&>(*this->Origin()); }

    ReadOnlyReactiveProperty<bool> _canExecute;
};

} // namespace Engine

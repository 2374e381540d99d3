#pragma once
#include "Mvvm/BindingPath.h"
#include "Mvvm/Versioned.h"

namespace Kvd::Mvvm {

// Something that a player can ask for.
class ICommand {
public:
    virtual ~ICommand() = default;

    virtual bool CanExecute() = 0;
    virtual void Execute() = 0;
};
DESCRIBED(ICommand)

class Command : public ICommand {
public:
    // Without canExecute the command can always be executed. With versions, canExecute is asked again only when they
    // have changed.
    explicit Command(std::function<void()> execute, std::function<bool()> canExecute = {}, VersionSource versions = {})
        : _execute(std::move(execute)), _canExecute(std::move(canExecute)) {
        if (versions) _versions.emplace(std::move(versions));
    }

    bool CanExecute() override;
    void Execute() override {
        if (_execute) _execute();
    }

private:
    std::function<void()> _execute;
    std::function<bool()> _canExecute;
    std::optional<VersionTracker> _versions;
    bool _result = true;
};
DESCRIBED(Command)

// An action of an object. Two are equal when they are the same action of the same object.
class ActionValue {
public:
    ActionValue() = default;
    ActionValue(BindingSource instance, const BindingPath& method) : _instance(std::move(instance)), _method(&method) {}

    explicit operator bool() const { return _method; }
    void Invoke() const;
    // Calls the action. The argument must have the type that the action takes.
    template<class T> void Invoke(const T& argument) const { Invoke(&TypeOf<T>(), &argument); }
    // Calls the action with the argument converted to the type that it takes; an action that takes nothing is called
    // without it.
    void InvokeWith(const Any& argument) const;

    friend bool operator==(const ActionValue&, const ActionValue&) = default;

private:
    void Invoke(const Type* type, const void* argument) const;

    BindingSource _instance;
    const BindingPath* _method = nullptr;
};
DESCRIBED(ActionValue)

// What a button executes: a command, or an action, which can be called at any time. Execute throws for an empty value.
class CommandValue {
public:
    CommandValue() = default;
    CommandValue(std::shared_ptr<ICommand> command) : _command(std::move(command)) {}
    CommandValue(ActionValue action) : _action(std::move(action)) {}

    bool hasCheckMethod() const { return _command != nullptr; }
    bool CanExecute() const { return _command ? _command->CanExecute() : bool(_action); }
    void Execute() const;

    friend bool operator==(const CommandValue&, const CommandValue&) = default;

private:
    std::shared_ptr<ICommand> _command;
    ActionValue _action;
};
DESCRIBED(CommandValue)

} // namespace Kvd::Mvvm

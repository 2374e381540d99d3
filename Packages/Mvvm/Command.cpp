#include "Mvvm/Command.h"

#include "Mvvm/Conversion.h"

namespace Kvd::Mvvm {

bool Command::CanExecute() {
    if (!_canExecute) return true;
    if (!_versions) return _canExecute();
    _versions->Update([this] { _result = _canExecute(); });
    return _result;
}

void ActionValue::Invoke() const { Invoke(nullptr, nullptr); }

void ActionValue::InvokeWith(const Any& argument) const {
    const Type* wanted = _method ? _method->argument() : nullptr;
    if (wanted)
        Invoke(wanted, Convert(argument, *wanted).Data());
    else
        Invoke();
}

void ActionValue::Invoke(const Type* type, const void* argument) const {
    if (!_method) throw NullReferenceException();
    if (_method->argument() != type) throw ArgumentException("The action takes another argument.", "argument");
    _method->Call(_instance, argument);
}

void CommandValue::Execute() const {
    if (_command)
        _command->Execute();
    else
        _action.Invoke();
}

DESCRIBE(ICommand, ACTIONS(Execute))
DESCRIBE(Command, BASE(ICommand))
DESCRIBE(ActionValue)
DESCRIBE(CommandValue)

} // namespace Kvd::Mvvm

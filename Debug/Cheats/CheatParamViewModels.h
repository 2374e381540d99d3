#pragma once
#include "Cheats/CheatCommand.h"
#include "Cheats/CheatPrefs.h"
#include "Cheats/CheatTypeConverter.h"
#include "Streams/BehaviorSubject.h"
#include "Streams/ReactiveCommand.h"
#include "Tasks/Async.h"

namespace Kvd::Cheats::Mvvm {

// Lets the developer choose one of the texts. Completes with an absent text when he chooses none.
struct ShowCheatOptions : std::function<Async<String>(String title, List<String> options)> {
    using function::function;
};

// What the editors of all parameters use.
struct CheatEditorServices {
    std::shared_ptr<const ICheatTypeConverter> typeConverter;
    std::shared_ptr<ICheatPrefs> prefs;
    ShowCheatOptions showOptions;
};

// Edits one parameter of a command as a text. The last valid text is stored, and is there at the next start.
class BaseCheatParamViewModel {
public:
    BaseCheatParamViewModel(const ICheatCommand& command, int32_t paramIndex, CheatEditorServices services);
    virtual ~BaseCheatParamViewModel() = default;

    const CheatCommandParam param;

    const String& paramName() const { return param.name; }
    const ReadOnlyReactiveProperty<String>& rawValue() const { return _rawValue; }
    void SetRawValue(const String& text);
    const ReadOnlyReactiveProperty<bool>& isValid() const { return _isValid; }
    // Throws while the text is invalid.
    Any value() const { return services.typeConverter->ConvertFromString(*param.type, _rawValue.value()); }
    void value(const Any& value) { SetRawValue(services.typeConverter->ConvertToString(value)); }

protected:
    const CheatEditorServices services;

private:
    const String _paramKey;
    const ReactiveProperty<String> _rawValue{nullptr};
    const ReactiveProperty<bool> _isValid;
};
DESCRIBED(BaseCheatParamViewModel)
using ICheatCommandParamViewModel = BaseCheatParamViewModel;

class BoolCheatParamViewModel final : public BaseCheatParamViewModel {
public:
    using BaseCheatParamViewModel::BaseCheatParamViewModel;

    bool boolValue() const { return value().Get<bool>(); }
    void Toggle() { value(!boolValue()); }
};
DESCRIBED(BoolCheatParamViewModel)

// Edits a number, a text or a record. With options, the value is always one of them: those that the command declares,
// or else all records of the parameter's class or all names of its enumeration.
class InputFieldCheatParamViewModel final : public BaseCheatParamViewModel,
                                            public std::enable_shared_from_this<InputFieldCheatParamViewModel> {
public:
    InputFieldCheatParamViewModel(const ICheatCommand& command, int32_t paramIndex, CheatEditorServices services);

    const ReactiveProperty<String> inputValue;

    const List<String>& options() const { return _options; }
    bool hasOptions() const { return !_options.IsEmpty(); }
    // Returns -1 without options.
    int32_t selectionIndex() const { return _options.IndexOf(rawValue().value()); }
    // Asks the developer to choose an option.
    void Choose() { AwaitChoice(shared_from_this()).Detach(); }

private:
    static Async<> AwaitChoice(std::shared_ptr<InputFieldCheatParamViewModel> self);

    List<String> _options;
    Disposable _typing;
};
DESCRIBED(InputFieldCheatParamViewModel)

// Creates the editor that fits the type of the parameter.
std::shared_ptr<ICheatCommandParamViewModel> CreateCheatParamViewModel(
    const ICheatCommand& command, int32_t paramIndex, const CheatEditorServices& services);

} // namespace Kvd::Cheats::Mvvm

#include "Cheats/CheatParamViewModels.h"

#include "Streams/DescribeStreams.h"
#include "Text/Format.h"

namespace Kvd::Cheats::Mvvm {

DESCRIBE(BaseCheatParamViewModel, PROPERTIES(paramName, rawValue, isValid))
DESCRIBE(BoolCheatParamViewModel, BASE(BaseCheatParamViewModel) PROPERTIES(boolValue) ACTIONS(Toggle))
DESCRIBE(
    InputFieldCheatParamViewModel, BASE(BaseCheatParamViewModel) PROPERTIES(inputValue, hasOptions) ACTIONS(Choose))

BaseCheatParamViewModel::BaseCheatParamViewModel(
    const ICheatCommand& command, int32_t paramIndex, CheatEditorServices givenServices)
    : param(command.parameters.at(paramIndex)), services(std::move(givenServices)),
      _paramKey(Format("{0}.{1}.{2}", command.path, command.name, param.name)) {
    if (services.prefs->HasKey(_paramKey)) SetRawValue(services.prefs->GetValue(_paramKey, ""));
    if (!_isValid.value()) value(param.defaultValue);
}

void BaseCheatParamViewModel::SetRawValue(const String& text) {
    if (text == _rawValue.value()) return;
    bool parses = true;
    try {
        services.typeConverter->ConvertFromString(*param.type, text);
        services.prefs->SetValue(_paramKey, text);
    } catch (const Exception&) {
        parses = false;
    }
    _rawValue.value(text);
    _isValid.value(parses);
}

InputFieldCheatParamViewModel::InputFieldCheatParamViewModel(
    const ICheatCommand& command, int32_t paramIndex, CheatEditorServices givenServices)
    : BaseCheatParamViewModel(command, paramIndex, std::move(givenServices)), inputValue(rawValue().value()),
      _typing(inputValue.Skip(1).Subscribe([this](const String& text) { SetRawValue(text); })) {
    const ICheatTypeConverter& converter = *services.typeConverter;
    const bool listsRecords = param.options.empty() && param.type->kind == Kind::Link;
    for (const Any& option : listsRecords ? converter.GetAllRecords(*param.type) : param.options)
        _options.Add(converter.ConvertToString(option));
    if (_options.IsEmpty())
        for (const EnumValue& option : param.type->values) _options.Add(option.name);
    if (hasOptions() && selectionIndex() < 0) SetRawValue(_options[0]);
}

Async<> InputFieldCheatParamViewModel::AwaitChoice(std::shared_ptr<InputFieldCheatParamViewModel> self) {
    const String chosen = co_await self->services.showOptions(self->paramName(), self->_options.Clone());
    if (!chosen.IsNull()) self->SetRawValue(chosen);
}

std::shared_ptr<ICheatCommandParamViewModel> CreateCheatParamViewModel(
    const ICheatCommand& command, int32_t paramIndex, const CheatEditorServices& services) {
    if (command.parameters.at(paramIndex).type->kind == Kind::Bool)
        return std::make_shared<BoolCheatParamViewModel>(command, paramIndex, services);
    return std::make_shared<InputFieldCheatParamViewModel>(command, paramIndex, services);
}

} // namespace Kvd::Cheats::Mvvm

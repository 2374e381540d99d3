#include "Cheats/CheatCommandViewModel.h"

#include "Diagnostics/Log.h"
#include "Types/Describe.h"

namespace Kvd::Cheats::Mvvm {

DESCRIBE(CheatCommandViewModel, PROPERTIES(parameters, hasParameters, isValid, userInfo) ACTIONS(Execute))

CheatCommandViewModel::CheatCommandViewModel(
    std::shared_ptr<const ICheatCommand> command, const CheatEditorServices& services)
    : _command(std::move(command)) {
    for (int32_t i = 0; i < std::ssize(_command->parameters); i++)
        _parameters.Add(CreateCheatParamViewModel(*_command, i, services));
}

bool CheatCommandViewModel::isValid() const {
    return std::ranges::all_of(_parameters, [](const auto& parameter) { return parameter->isValid().value(); });
}

const String& CheatCommandViewModel::userInfo() const {
    if (isValid()) _userInfo = _command->GetUserInfo(CollectValues());
    return _userInfo;
}

void CheatCommandViewModel::Execute() const {
    // The command may replace the menu's items, and with them this view model.
    if (isValid()) return std::shared_ptr(_command)->Execute(CollectValues());
    List<String> invalid;
    for (const auto& parameter : _parameters)
        if (!parameter->isValid().value()) invalid.Add(parameter->paramName());
    LOG(Warn, "Suppressing '{0}' command cal because next parameters are not valid: {1}", _command->name,
        String::Join(", ", invalid));
}

std::vector<Any> CheatCommandViewModel::CollectValues() const {
    std::vector<Any> values;
    for (const auto& parameter : _parameters) values.push_back(parameter->value());
    return values;
}

} // namespace Kvd::Cheats::Mvvm

#pragma once
#include "Cheats/CheatParamViewModels.h"

namespace Kvd::Cheats::Mvvm {

// One command in the menu, with an editor for each parameter. It has no version, so views read it in every frame.
class CheatCommandViewModel final {
public:
    CheatCommandViewModel(std::shared_ptr<const ICheatCommand> command, const CheatEditorServices& services);

    const List<std::shared_ptr<ICheatCommandParamViewModel>>& parameters() const { return _parameters; }
    bool hasParameters() const { return !_parameters.IsEmpty(); }
    bool isValid() const;
    // Keeps its last text while a parameter is invalid.
    const String& userInfo() const;
    // Only logs a warning while a parameter is invalid.
    void Execute() const;

private:
    std::vector<Any> CollectValues() const;

    std::shared_ptr<const ICheatCommand> _command;
    List<std::shared_ptr<ICheatCommandParamViewModel>> _parameters;
    mutable String _userInfo = "";
};
DESCRIBED(CheatCommandViewModel)

} // namespace Kvd::Cheats::Mvvm

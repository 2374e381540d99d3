#include "Startup/StartOption.h"

#include "Text/Format.h"

namespace Roomfall {

void StartOption::ReadAll(std::span<const char* const> arguments) {
    for (const StartOption* option : All()) option->_value = nullptr;
    for (size_t i = 0; i < arguments.size(); i++) {
        const StartOption* const option = Find(arguments[i]);
        if (!option) throw FormatException(Format("There is no option {0}.", arguments[i]));
        if (option->definition.valueName && ++i == arguments.size())
            throw FormatException(option->name + " needs a value.");
        option->_value = option->definition.valueName ? arguments[i] : "";
    }
}

String StartOption::Usage() {
    String usage = "";
    for (const StartOption* option : All())
        usage = usage + Format("  {0,-25} {1}\n", option->name + " " + String(option->definition.valueName),
                            option->definition.help);
    return usage;
}

} // namespace Roomfall

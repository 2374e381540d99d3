#pragma once
#include "DI/Scope.h"
#include "Tasks/Async.h"
#include "Types/Registered.h"

namespace Roomfall {

// A command-line option of the game. It stands in a source of the folder that it belongs to:
//
//     static const StartOption galleryOption("--gallery", {
//         .help = "show every control of the game instead",
//         .instead = [](Jub::DI::IScope& root, String) -> Async<> { … }});
//
// An option without a function only carries its value: `seedOption.value()`.
class StartOption : public Registered<StartOption> {
public:
    struct Definition {
        const char* valueName = nullptr; // "N" or "FILE" in the usage; without it the option takes no value
        const char* help = "";
        // Runs before anything of the game is made, with the root scope.
        void (*apply)(Jub::DI::IScope& root, const String& value) = nullptr;
        // Runs instead of the game, without a screen, and the program ends with it.
        void (*tool)(const String& value) = nullptr;
        // Runs instead of the game, with the root scope and the root view shown. A failure ends the program.
        Async<> (*instead)(Jub::DI::IScope& root, String value) = nullptr;
        // Runs when the first screen can be used, with the meta scope. A failure ends the program.
        Async<> (*afterStart)(Jub::DI::IScope& meta, String value) = nullptr;
    };

    StartOption(String name, Definition definition) : Registered(std::move(name)), definition(definition) {}

    // Sets the values of all options. Throws FormatException for an unknown option or a missing value.
    static void ReadAll(std::span<const char* const> arguments);
    // A line for each option.
    static String Usage();

    bool IsGiven() const { return !_value.IsNull(); }
    // Absent when the option was not given; empty when it takes no value.
    const String& value() const { return _value; }

    const Definition definition;

private:
    mutable String _value;
};

} // namespace Roomfall

using Roomfall::StartOption;

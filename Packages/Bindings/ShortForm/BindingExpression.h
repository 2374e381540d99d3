#pragma once
#include "Text/Authored.h"

namespace Kvd::Mvvm {

// Builders for authored values that take their place in the file from `at`, for error messages.
AuthoredValue TextAt(const AuthoredValue& at, String text);
AuthoredValue ObjectAt(const AuthoredValue& at, std::vector<AuthoredValue::Member> members);

// A path into the view model with its converters, as the short form of views writes it:
//
//     {hero.name}    {timeLeft|TimeSpanToTimerString}    {!isLocked}    {state == Claimed}    {isNew ? brass : mist}
class BindingExpression {
public:
    static bool IsOne(const AuthoredValue& value) { return value.text.StartsWith("{") && value.text.EndsWith("}"); }

    // Throws when the value is none. `choiceConverter` maps the condition of "a ? b : c" to one of the two texts.
    BindingExpression(const AuthoredFile& file, const AuthoredValue& value,
        const char* choiceConverter = "BoolToStringMappingConverter");

    // Appends a converter by its class name.
    BindingExpression& Then(const String& converter, std::vector<AuthoredValue::Member> members = {});

    // The members of a binding or placeholder, under these names.
    AuthoredValue ToMembers(const char* path = "path", const char* converter = "converter") const;

private:
    void ReadValue(const String& text);

    AuthoredValue _at;
    String _path;
    std::vector<AuthoredValue> _converters;
};

} // namespace Kvd::Mvvm

#include "Bindings/ShortForm/BindingExpression.h"

namespace Kvd::Mvvm {

AuthoredValue TextAt(const AuthoredValue& at, String text) {
    return {.kind = AuthoredValue::Kind::Text, .line = at.line, .column = at.column, .text = std::move(text)};
}

AuthoredValue ObjectAt(const AuthoredValue& at, std::vector<AuthoredValue::Member> members) {
    return {.kind = AuthoredValue::Kind::Object, .line = at.line, .column = at.column, .members = std::move(members)};
}

BindingExpression::BindingExpression(const AuthoredFile& file, const AuthoredValue& value, const char* choiceConverter)
    : _at(value) {
    if (!IsOne(value)) file.Fail(value, "A path in braces is expected, such as \"{hero.name}\".");
    const List<String> parts = value.text.Substring(1, value.text.Length() - 2).Split("?");
    ReadValue(parts[0].Trim());
    if (parts.Count() == 1) return;
    const List<String> choices = parts[1].Split(":");
    if (parts.Count() > 2 || choices.Count() != 2) file.Fail(value, "A choice is written \"{condition ? a : b}\".");
    Then(choiceConverter,
        {{"valueOnTrue", TextAt(_at, choices[0].Trim())}, {"valueOnFalse", TextAt(_at, choices[1].Trim())}});
}

void BindingExpression::ReadValue(const String& text) {
    const bool isNegated = text.StartsWith("!"), isUnequal = text.Contains("!=");
    const List<String> sides = text.Substring(isNegated).Split(isUnequal ? "!=" : "==");
    const List<String> steps = sides[0].Split("|");
    _path = steps[0].Trim();
    for (int32_t i = 1; i < steps.Count(); i++) Then(steps[i].Trim() + "Converter");
    if (sides.Count() > 1) Then("ObjectIsEnumValueConverter", {{"value", TextAt(_at, sides[1].Trim())}});
    if (isNegated != isUnequal) Then("InvertBooleanConverter");
}

BindingExpression& BindingExpression::Then(const String& converter, std::vector<AuthoredValue::Member> members) {
    members.push_back({"@type", TextAt(_at, converter)});
    _converters.push_back(ObjectAt(_at, std::move(members)));
    return *this;
}

AuthoredValue BindingExpression::ToMembers(const char* path, const char* converter) const {
    AuthoredValue members = ObjectAt(_at, {{path, TextAt(_at, _path)}});
    if (_converters.size() == 1) members.members.push_back({converter, _converters[0]});
    if (_converters.size() > 1) {
        const AuthoredValue all{.kind = AuthoredValue::Kind::List, .items = _converters};
        members.members.push_back(
            {converter, ObjectAt(_at, {{"@type", TextAt(_at, "StackConverter")}, {"converters", all}})});
    }
    return members;
}

} // namespace Kvd::Mvvm

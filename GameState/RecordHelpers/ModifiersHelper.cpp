#include "RecordHelpers/ModifiersHelper.h"

#include "Diagnostics/Log.h"
#include "Text/Format.h"
#include "Text/Parse.h"

namespace Common::ModifiersHelper {

namespace {

constexpr std::string_view curModsStr = "curMods.", oldModsStr = "oldMods.";

constexpr std::pair<std::string_view, float ModifierRef::*> fields[] = {{"triggerParam1", &ModifierRef::triggerParam1},
    {"triggerParam2", &ModifierRef::triggerParam2}, {"triggerParam3", &ModifierRef::triggerParam3},
    {"buffParam1", &ModifierRef::buffParam1}, {"buffParam2", &ModifierRef::buffParam2},
    {"buffParam3", &ModifierRef::buffParam3}, {"buffParam4", &ModifierRef::buffParam4},
    {"buffParam5", &ModifierRef::buffParam5}};

// None when the placeholder is faulty.
std::optional<String> ValueOf(std::string_view placeholder, const Modifiers& current, const Modifiers& old) {
    const bool isOld = placeholder.starts_with(oldModsStr);
    const Modifiers& modifiers = isOld ? old : current;
    if (isOld || placeholder.starts_with(curModsStr)) placeholder.remove_prefix(curModsStr.size());

    const size_t colon = placeholder.find(':'), dot = placeholder.substr(0, colon).find('.');
    if (dot == placeholder.npos) return {};
    const std::string_view name = placeholder.substr(0, colon).substr(dot + 1);
    const auto index = TryParse<int32_t>(placeholder.substr(0, dot));
    const auto* field = std::ranges::find(fields, name, &std::pair<std::string_view, float ModifierRef::*>::first);
    if (!index || *index < 0 || *index >= modifiers.Count() || field == std::end(fields)) return {};

    const float value = (*modifiers[*index]).*field->second;
    if (colon == placeholder.npos) return ToText(value);
    return Format("{0" + std::string(placeholder.substr(colon)) + "}", value);
}

String Fill(const String& description, const Modifiers& current, const Modifiers& old) {
    if (description.IsNullOrEmpty()) throw Exception("localizedDescription is empty");
    std::string text(description.View());
    for (;;) {
        const size_t end = text.find('}'), start = end == 0 || end == text.npos ? text.npos : text.rfind('{', end);
        if (start == text.npos || start + 1 == end) return text;
        const std::string placeholder = text.substr(start + 1, end - start - 1);
        const std::optional<String> value = ValueOf(placeholder, current, old);
        if (!value) throw Exception("Parsing '" + placeholder + "' failed");
        text.replace(start, end + 1 - start, value->View());
    }
}

} // namespace

String GenerateDescription(const String& description, const Modifiers& curModifiers, const Modifiers& oldModifiers) {
    try {
        return Fill(description, curModifiers, oldModifiers);
    } catch (...) {
        LOG_AS(AppLogger, Error, "ModifiersHelper.GenerateDescriptionImpl() >> " + ErrorText(std::current_exception()));
        return description;
    }
}

String GetVFX(const List<String>& vfxNames, int32_t index) {
    return index >= 0 && index < vfxNames.Count() ? vfxNames[index] : nullptr;
}

} // namespace Common::ModifiersHelper

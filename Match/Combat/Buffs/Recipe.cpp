#include "Combat/Buffs/Recipe.h"

namespace Gameplay::Recipes {

std::optional<int64_t> FindValue(const Type& type, std::string_view name) {
    const auto found = std::ranges::find(type.values, name, [](const EnumValue& value) { return value.name.View(); });
    return found == type.values.end() ? std::nullopt : std::optional(found->value);
}

int64_t ParseValue(const Type& type, const String& text) {
    const String name = text.Trim();
    if (name.IsNullOrEmpty()) return 0;
    if (const std::optional<int64_t> value = FindValue(type, name)) return *value;
    throw FormatException(Format("{0} has no value {1}", type.name, name));
}

void ThrowWrongRecord(std::string_view format, Ref<EntityRef> record, const Type& expected) {
    throw InvalidCastException(Format(format, record ? record->id.id : String(), expected.name));
}

} // namespace Gameplay::Recipes

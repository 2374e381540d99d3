#include "Text/AnyText.h"

namespace Engine {

static String TextOf(const Type& type, const void* value) {
    String text;
    if (VisitNumber(type, [&]<class T>(Tag<T>) { text = ToText(*static_cast<const T*>(value)); })) return text;
    switch (type.kind) {
    case Kind::Bool: return ToText(*static_cast<const bool*>(value));
    case Kind::Text: return *static_cast<const String*>(value);
    case Kind::DateTime: return ToText(*static_cast<const DateTime*>(value));
    case Kind::TimeSpan: return ToText(*static_cast<const TimeSpan*>(value));
    case Kind::Enum: return type.NameOf(type.ReadInteger(value));
    case Kind::Id: return ToText(type.ReadInteger(value));
    default: break;
    }
    if (!type.holder) return type.fullName;
    const void* held = type.holder->get(value);
    return held ? TextOf(type.element(), held) : String();
}

String TextOf(const Any& value) { return value.IsNull() ? String() : TextOf(value.GetType(), value.Data()); }

FormatArgument ToArgument(const Any& value) {
    if (value.IsNull()) return {};
    const Type* type = &value.GetType();
    const void* data = value.Data();
    if (type->kind == Kind::Optional) {
        data = type->holder->get(data);
        type = &type->element();
        if (!data) return {};
    }
    FormatArgument argument(value);
    VisitNumber(*type, [&]<class T>(Tag<T>) { argument = *static_cast<const T*>(data); });
    if (type->kind == Kind::DateTime) argument = *static_cast<const DateTime*>(data);
    if (type->kind == Kind::TimeSpan) argument = *static_cast<const TimeSpan*>(data);
    return argument;
}

} // namespace Engine

#include "Json/Writer.h"

#include "Json/Converter.h"
#include "Text/ToText.h"
#include "Types/Any.h"
#include "Types/Utf8.h"

namespace Kvd::JSON {

namespace {

// The letter that stands behind a backslash for a character, or 0 when the character stands for itself.
constexpr char Escape(char c) {
    switch (c) {
    case '\b': return 'b';
    case '\t': return 't';
    case '\n': return 'n';
    case '\f': return 'f';
    case '\r': return 'r';
    case '"':
    case '/':
    case '\\': return c;
    // The first byte of a character that takes two units of UTF-16.
    default: return static_cast<uint8_t>(c) >= 0xF0 ? 'u' : 0;
    }
}

constexpr std::array<char, 256> Escapes = [] {
    std::array<char, 256> escapes{};
    for (int c = 0; c < 256; c++) escapes[c] = Escape(static_cast<char>(c));
    return escapes;
}();

// In UTF-16.
void AppendUnits(TextBuffer& text, std::string_view character) {
    for (const char16_t unit : Utf8::ToUtf16(character)) {
        text.Append("\\u");
        for (int shift = 12; shift >= 0; shift -= 4) text.Append("0123456789ABCDEF"[unit >> shift & 15]);
    }
}

} // namespace

void Writer::Quote(std::string_view content, TextBuffer& text) {
    text.Append('"');
    const char *at = content.data(), *start = at, *end = at + content.size();
    while (at != end) {
        const char escape = Escapes[static_cast<uint8_t>(*at)];
        if (!escape) {
            at++;
            continue;
        }
        text.Append({start, at});
        start = at;
        Utf8::Next(at, end);
        if (escape == 'u') {
            AppendUnits(text, {start, at});
        } else {
            text.Append('\\');
            text.Append(escape);
        }
        start = at;
    }
    text.Append({start, end});
    text.Append('"');
}

std::string Writer::Quote(std::string_view text) {
    TextBuffer quoted;
    Quote(text, quoted);
    return quoted.Text();
}

void Writer::Write(const String& text) {
    if (text.IsNull())
        _text.Append("null");
    else
        Quote(text, _text);
}

void Writer::WriteValue(const TypePlan& plan, const void* value) {
    const Type& type = plan.type;
    if (type.holder && !type.holder->get(value)) return _text.Append("null");
    if (plan.converter) return plan.converter->Write(*this, type, value);
    switch (type.kind) {
    case Kind::Bool: return _text.Append(*static_cast<const bool*>(value) ? "true" : "false");
    case Kind::Integer:
    case Kind::Id: {
        const int64_t number = type.ReadInteger(value);
        return type.isSigned ? _text.AppendNumber(number) : _text.AppendNumber(static_cast<uint64_t>(number));
    }
    case Kind::Floating:
        if (type.size == sizeof(float)) return _text.Append(NumberText(*static_cast<const float*>(value)));
        return _text.Append(NumberText(*static_cast<const double*>(value)));
    case Kind::Decimal: return _text.Append(NumberText(*static_cast<const Decimal*>(value)));
    case Kind::DateTime: return Write(ToText(*static_cast<const DateTime*>(value)));
    case Kind::TimeSpan:
        return Write(static_cast<int64_t>(RoundToEven(static_cast<const TimeSpan*>(value)->Ticks() / 1e4)));
    case Kind::Text: return Write(*static_cast<const String*>(value));
    case Kind::Enum: return Write(type.NameOf(type.ReadInteger(value)));
    case Kind::Object: return WriteFields(plan, value, false);
    case Kind::Optional:
    case Kind::Owner:
    case Kind::Shared: return WriteObject(*plan.element, type.holder->get(value));
    case Kind::Link:
    case Kind::Handle: ThrowReference();
    case Kind::List:
    case Kind::Set:
    case Kind::Map: return WriteItems(plan, value);
    case Kind::Any: return WriteAny(*static_cast<const Any*>(value));
    }
}

void Writer::WriteObject(const TypePlan& declared, const void* object) {
    const ExactObject exact = declared.type.Exact(const_cast<void*>(object)); // which writing does not change
    if (*exact.type == declared.type) return WriteValue(declared, exact.object);
    const TypePlan& plan = _plans.Of(*exact.type);
    if (plan.converter)
        WriteValue(plan, exact.object);
    else
        WriteFields(plan, exact.object, true);
}

void Writer::WriteFields(const TypePlan& plan, const void* object, bool isNamed) {
    Open('{');
    if (isNamed) {
        _text.Append(_plans.typeKey);
        _text.Append(_plans.colon);
        Write(plan.name);
    }
    for (const TypePlan::Field& field : plan.fields) {
        if (isNamed || &field != plan.fields.data()) Separate();
        _text.Append(field.name);
        if (const void* data = field.member.Find(const_cast<void*>(object)))
            WriteValue(field.plan, data);
        else
            WriteValue(field.plan, MemberValue(field.member, object).Get());
    }
    Close('}');
}

void Writer::WriteItems(const TypePlan& plan, const void* container) {
    if (static_cast<const ContainerBase*>(container)->IsNull()) return _text.Append("null");
    Open(plan.key ? '{' : '[');
    bool isFirst = true;
    for (ItemWalk item(plan.type, container); item.Next();) {
        if (!std::exchange(isFirst, false)) Separate();
        if (plan.key) {
            WriteValue(*plan.key, item.Key());
            _text.Append(_plans.colon);
        }
        WriteValue(*plan.element, item.Value());
    }
    Close(plan.key ? '}' : ']');
}

void Writer::WriteAny(const Any& value) {
    if (value.IsNull()) return _text.Append("null");
    const TypePlan& plan = _plans.Of(value.GetType());
    if (plan.type.kind == Kind::Object && !plan.converter)
        WriteFields(plan, value.Data(), true);
    else
        WriteValue(plan, value.Data());
}

void Writer::Open(char bracket) {
    if (++_depth > Lexer::Deepest) throw JSONException("The values are nested too deeply.");
    _text.Append(bracket);
    if (_plans.options.beautify) BreakLine();
}

void Writer::Close(char bracket) {
    _depth--;
    if (_plans.options.beautify) BreakLine();
    _text.Append(bracket);
}

void Writer::BreakLine() {
    _text.Append('\n');
    for (int i = 0; i < _depth; i++) _text.Append('\t');
}

} // namespace Kvd::JSON

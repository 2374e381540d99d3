#include "Json/Reader.h"

#include "Json/Converter.h"
#include "Text/Parse.h"
#include "Types/Any.h"
#include "Types/Describe.h"

#include <charconv>

namespace Kvd::JSON {

// How ids were written once.
struct OldIdFormat {
    std::optional<int32_t> creationIndex;
};
DESCRIBED(OldIdFormat)
DESCRIBE(OldIdFormat, FIELDS(creationIndex))

namespace {

// The most bytes that the values of one text may take, besides their strings. A short text could otherwise describe
// gigabytes.
constexpr int64_t LargestResult = 64 << 20;

// What the text that this thread is reading may still take.
thread_local int64_t memoryLeft = LargestResult;

void UseMemory(const Type& type) {
    constexpr int64_t allocation = 32; // what a value in memory of its own takes besides its size
    if ((memoryLeft -= type.size + allocation) < 0) throw JSONException("The JSON text describes too much data");
}

// No text and a lone minus are 0.
template<class T> void ReadInteger(Lexer& lexer, const char* name, void* to) {
    T number = 0;
    if (const int64_t digits = lexer.TakeDigits(std::numeric_limits<T>::max()); digits >= 0) {
        number = digits;
    } else {
        const std::string_view text = lexer.Text();
        const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
        const bool isZero = text.empty() || (std::signed_integral<T> && text == "-");
        if (!isZero && (error != std::errc() || end != text.end()))
            throw FormatException(String("Invalid ") + name + " number format: $" + text);
    }
    *static_cast<T*>(to) = number;
}

void ReadInteger(Lexer& lexer, const Type& type, void* to) {
    switch (type.size) {
    case 1: return type.isSigned ? ReadInteger<int8_t>(lexer, "sbyte", to) : ReadInteger<uint8_t>(lexer, "byte", to);
    case 2:
        return type.isSigned ? ReadInteger<int16_t>(lexer, "short", to) : ReadInteger<uint16_t>(lexer, "ushort", to);
    case 4: return type.isSigned ? ReadInteger<int32_t>(lexer, "int", to) : ReadInteger<uint32_t>(lexer, "uint", to);
    default: return type.isSigned ? ReadInteger<int64_t>(lexer, "long", to) : ReadInteger<uint64_t>(lexer, "ulong", to);
    }
}

// Returns the number in a text: [-]digits[.digits][exponent], NaN or Infinity. A blank ends the digits after the point,
// and what follows it is ignored. Returns an empty text when there is no such number.
std::string_view FindFloating(std::string_view text) {
    if (text == "NaN" || text == "Infinity" || text == "-Infinity") return text;
    if (text == "-" || text == "-.") return "-0";
    if (text.empty() || (text[0] != '-' && !isdigit(static_cast<uint8_t>(text[0])))) return {};
    const auto skipDigits = [&](size_t from) {
        return std::min(text.find_first_not_of("0123456789", from), text.size());
    };
    size_t end = skipDigits(1);
    if (end < text.size() && text[end] == '.') {
        end = skipDigits(end + 1);
        if (end < text.size() && static_cast<uint8_t>(text[end]) <= ' ') return text.substr(0, end);
    }
    return end == text.size() || text[end] == 'e' || text[end] == 'E' ? text : std::string_view();
}

// A number that is too large becomes the largest one, whose 15 written digits are rounded up beyond it.
template<class T> T ParseFloating(std::string_view text, const char* name) {
    T number = 0;
    const std::errc error = FromText(FindFloating(text), number);
    if (error == std::errc::invalid_argument)
        throw FormatException(String("Invalid ") + name + " number format: $" + text);
    if (error != std::errc()) number = std::copysign(std::numeric_limits<T>::max(), text[0] == '-' ? -1 : 1);
    return number;
}

void ReadEnum(std::string_view text, const Type& type, void* to) {
    const std::optional<int64_t> value = type.ValueOf(text);
    if (!value) throw ArgumentException("A " + type.name + " can't be \"" + text + "\".", "value");
    type.WriteInteger(to, *value);
}

TimeSpan ToTimeSpan(std::string_view milliseconds) {
    try {
        return Parse<int64_t>(milliseconds) * TimeSpan::Millisecond;
    } catch (const Exception&) {
        return {};
    }
}

} // namespace

std::string_view Reader::ReadJson() {
    const char* const start = _lexer.Position();
    Skip();
    return {start, _lexer.Position()};
}

void Reader::ReadAll(const Type& type, void* to) {
    // A converter may read another text within this one.
    const struct Allowance {
        ~Allowance() { memoryLeft = before; }
        int64_t before = std::exchange(memoryLeft, LargestResult);
    } allowance;
    if (_lexer.IsAtEnd()) throw JSONException("Attempting to read Token out of range");
    const bool canBeNone = type.holder || type.container || type.kind == Kind::Text || type.kind == Kind::Any;
    if (!canBeNone && _lexer.TakeNull()) throw InvalidCastException("A " + type.fullName + " can't be null.");
    ReadValue(_plans.Of(type), to);
    _lexer.Finish();
}

void Reader::ReadValue(const TypePlan& plan, void* to) {
    const Type& type = plan.type;
    if (_lexer.TakeNull()) return type.Clear(to);
    if (plan.converter) return plan.converter->Read(*this, type, to);
    switch (type.kind) {
    case Kind::Bool: *static_cast<bool*>(to) = Parse<bool>(ReadText()); return;
    case Kind::Integer: return ReadInteger(_lexer, type, to);
    case Kind::Id: return ReadId(type, to);
    case Kind::Floating:
        if (type.size == sizeof(float))
            *static_cast<float*>(to) = ParseFloating<float>(ReadText(), "float");
        else
            *static_cast<double*>(to) = ParseFloating<double>(ReadText(), "double");
        return;
    case Kind::Decimal: *static_cast<Decimal*>(to) = Parse<Decimal>(ReadText()); return;
    case Kind::DateTime: *static_cast<DateTime*>(to) = Parse<DateTime>(ReadText()); return;
    case Kind::TimeSpan: *static_cast<TimeSpan*>(to) = ToTimeSpan(ReadText()); return;
    case Kind::Text: *static_cast<String*>(to) = ReadText(); return;
    case Kind::Enum: return ReadEnum(ReadText(), type, to);
    case Kind::Object:
        _lexer.Open('{');
        TakeClass(type, true);
        return ReadFields(plan, to);
    case Kind::Optional:
    case Kind::Owner:
    case Kind::Shared: return ReadHeld(plan, to);
    case Kind::Link:
    case Kind::Handle: ThrowReference();
    case Kind::List:
    case Kind::Set:
    case Kind::Map: return ReadItems(plan, to);
    case Kind::Any: *static_cast<Any*>(to) = ReadAny(); return;
    }
}

void Reader::ReadId(const Type& type, void* to) {
    if (_lexer.Peek() != '{') return ReadInteger(_lexer, type, to);
    const std::optional<int32_t> number = Read<OldIdFormat>().creationIndex;
    if (!number) throw JSONException("The number of a " + type.name + " is missing.");
    type.WriteInteger(to, *number);
}

void Reader::ReadHeld(const TypePlan& plan, void* holder) {
    const TypePlan& element = *plan.element;
    UseMemory(element.type);
    if (element.converter || element.type.kind != Kind::Object)
        return ReadValue(element, plan.type.Make(holder, element.type));
    _lexer.Open('{');
    if (const Type* exact = TakeClass(element.type, plan.type.kind == Kind::Optional))
        return ReadFields(_plans.Of(*exact), plan.type.Make(holder, *exact));
    void* object = plan.type.holder->get(holder);
    ReadFields(element, object ? object : plan.type.Make(holder, element.type));
}

const Type* Reader::TakeClass() {
    if (!_lexer.Take(_plans.typeKey)) return nullptr;
    _lexer.Colon();
    const String name = _lexer.Text();
    if (const Type* type = FindType(name)) return type;
    throw JSONException("Cannot find type $" + name + " in loaded assemblies");
}

const Type* Reader::TakeClass(const Type& base, bool isExact) {
    const Type* type = TakeClass();
    if (type && (isExact ? type != &base : !type->Is(base)))
        throw InvalidCastException("A " + type->fullName + " can't stand for a " + base.fullName + ".");
    return type;
}

void Reader::ReadFields(const TypePlan& plan, void* object) {
    const TypePlan::Field *next = plan.fields.data(), *const end = next + plan.fields.size();
    while (_lexer.Next('}')) {
        // Most come in order.
        if (next == end || !_lexer.Take(next->name)) next = TakeField(plan);
        if (next == end) {
            Skip();
            continue;
        }
        if (void* data = next->member.Find(object))
            ReadValue(next->plan, data);
        else
            ReadProperty(*next, object);
        next++;
    }
}

const TypePlan::Field* Reader::TakeField(const TypePlan& plan) {
    const std::string_view name = _lexer.Text();
    const auto field = std::ranges::find(plan.fields, name, &TypePlan::Field::key);
    if (field == plan.fields.end() && !_plans.options.ignoreUnknownIVars)
        throw JSONException(
            "Can't find field/property for serialized key $" + String(name) + " for type $" + plan.type.fullName);
    _lexer.Colon();
    return std::to_address(field);
}

void Reader::ReadProperty(const TypePlan::Field& field, void* object) {
    if (!field.member.CanBeSet()) return Skip();
    const OwnedValue value = field.plan.type.Create();
    ReadValue(field.plan, value.get());
    field.member.Set(object, value.get());
}

void Reader::ReadItems(const TypePlan& plan, void* container) {
    const auto add = plan.type.container->add;
    plan.type.Renew(container);
    if (plan.type.kind == Kind::List) {
        _lexer.Open('[');
        while (_lexer.Next(']')) {
            UseMemory(plan.element->type);
            ReadValue(*plan.element, add(container, nullptr));
        }
        return;
    }
    // Keys, and the items of sets, are made beside the container and moved in.
    const bool isMap = plan.key;
    const TypePlan& moved = isMap ? *plan.key : *plan.element;
    const OwnedValue key = moved.type.Create();
    _lexer.Open(isMap ? '{' : '[');
    while (_lexer.Next(isMap ? '}' : ']')) {
        UseMemory(moved.type);
        if (isMap) UseMemory(plan.element->type);
        moved.type.Renew(key.get());
        ReadValue(moved, key.get());
        if (isMap) _lexer.Colon();
        void* value = add(container, key.get());
        if (isMap) ReadValue(*plan.element, value);
    }
}

Any Reader::ReadAny() {
    switch (_lexer.Peek()) {
    case '[': return Read<List<Any>>();
    case '"': return String(ReadText());
    case '{': return ReadAnyObject();
    default: return ReadAnyWord();
    }
}

Any Reader::ReadAnyObject() {
    _lexer.Open('{');
    if (const Type* type = TakeClass()) {
        // Services, components and the like have virtual functions: where any type may stand, a text can't ask for one.
        if (type->findExact) throw InvalidCastException("A " + type->fullName + " is no plain data.");
        OwnedValue object = type->Create();
        ReadFields(_plans.Of(*type), object.get());
        return object;
    }
    Map<String, Any> members;
    while (_lexer.Next('}')) {
        String name = ReadText();
        _lexer.Colon();
        UseMemory(TypeOf<Any>());
        members.Add(std::move(name), Read<Any>());
    }
    return members;
}

Any Reader::ReadAnyWord() {
    const std::string_view text = ReadText();
    if (text == "true" || text == "false") return text == "true";
    if (const auto number = TryParse<int64_t>(text)) return *number;
    if (const auto number = TryParse<Decimal>(text)) return *number;
    return ParseFloating<double>(text, "double");
}

void Reader::Skip() {
    const char first = _lexer.Peek();
    if (first != '{' && first != '[') {
        _lexer.Text();
        return;
    }
    _lexer.Open(first);
    if (first == '{') TakeClass();
    while (_lexer.Next(first == '{' ? '}' : ']')) {
        Skip();
        if (first != '{') continue;
        _lexer.Colon();
        Skip();
    }
}

} // namespace Kvd::JSON

#include "Text/Authored.h"

#include "Text/Parse.h"
#include "Types/Color.h"
#include "Types/Numbers.h"
#include "Types/Set.h"
#include "Types/Utf8.h"

#include <charconv>

namespace Engine {

namespace {

using Written = AuthoredValue::Kind;

constexpr int DeepestValue = 200;

String Place(const String& file, int32_t line, int32_t column) {
    return file + ":" + ToText(line) + ":" + ToText(column) + ": ";
}

class Parser {
public:
    Parser(const String& name, std::string_view text)
        : _name(name), _at(text.data()), _end(_at + text.size()), _line(_at) {}

    AuthoredValue Parse() {
        AuthoredValue root = ParseValue(0);
        Peek();
        if (_at != _end) Fail("There is more after the end.");
        return root;
    }

private:
    [[noreturn]] void Fail(const String& message) {
        throw FormatException(Place(_name, _lineNumber, Column()) + message);
    }
    // Counts on from the last call, so that a long line is counted once.
    int32_t Column() {
        if (_counted < _line || _counted > _at) _counted = _line;
        if (_counted == _line) _column = 1;
        _column += Utf8::Length({_counted, static_cast<size_t>(_at - _counted)});
        _counted = _at;
        return _column;
    }

    // The next character that means something, or 0 at the end.
    char Peek() {
        for (; _at != _end; _at++) {
            if (*_at == '\n') {
                _lineNumber++;
                _line = _at + 1;
            } else if (*_at == '/') {
                SkipComment();
            } else if (*_at != ' ' && *_at != '\t' && *_at != '\r') {
                return *_at;
            }
        }
        return 0;
    }

    // Ends on the comment's last character; the line break after // counts as outside.
    void SkipComment() {
        const std::string_view rest(_at, static_cast<size_t>(_end - _at));
        if (rest.starts_with("//")) {
            const size_t size = rest.find('\n');
            _at = size == std::string_view::npos ? _end - 1 : _at + size - 1;
        } else if (const size_t size = rest.starts_with("/*") ? rest.find("*/", 2) : std::string_view::npos;
            size != std::string_view::npos) {
            for (const char* end = _at + size + 1; _at != end; _at++)
                if (*_at == '\n') {
                    _lineNumber++;
                    _line = _at + 1;
                }
        } else {
            Fail("A value is expected, or a comment that ends.");
        }
    }

    void Take(char expected) {
        if (Peek() != expected) Fail(String("\"") + std::string(1, expected) + "\" is expected.");
        _at++;
    }

    AuthoredValue ParseValue(int depth) {
        if (depth > DeepestValue) Fail("The values are nested too deeply.");
        const char first = Peek();
        AuthoredValue value{.line = _lineNumber, .column = Column()};
        if (first == '{') {
            value.kind = Written::Object;
            Set<String> names;
            ParseItems('{', '}', [&] {
                if (Peek() != '"') Fail("A name in quotes is expected.");
                AuthoredValue::Member& member = value.members.emplace_back(ParseText());
                if (!names.Add(member.name)) Fail("There is a second \"" + member.name + "\".");
                Take(':');
                member.value = ParseValue(depth + 1);
            });
        } else if (first == '[') {
            value.kind = Written::List;
            ParseItems('[', ']', [&] { value.items.push_back(ParseValue(depth + 1)); });
        } else if (first == '"') {
            value.kind = Written::Text;
            value.text = ParseText();
        } else {
            ParseWord(value);
        }
        return value;
    }

    template<class F> void ParseItems(char open, char close, F&& parseItem) {
        Take(open);
        if (Peek() != close) {
            parseItem();
            while (Peek() == ',') {
                _at++;
                parseItem();
            }
        }
        Take(close);
    }

    void ParseWord(AuthoredValue& value) {
        const char* start = _at;
        while (_at != _end && (isalnum(static_cast<uint8_t>(*_at)) || *_at == '.' || *_at == '-' || *_at == '+')) _at++;
        const std::string_view word(start, static_cast<size_t>(_at - start));
        if (word == "null") return;
        value.text = word;
        if (word == "true" || word == "false") {
            value.kind = Written::Bool;
        } else if (word.size() && !isalpha(static_cast<uint8_t>(word.back())) && TryParse<double>(word)) {
            value.kind = Written::Number;
        } else {
            _at = start;
            Fail(word.empty() ? "A value is expected." : "A value is expected instead of \"" + value.text + "\".");
        }
    }

    String ParseText() {
        std::string text;
        for (_at++; _at != _end && *_at != '"'; _at++) {
            if (static_cast<unsigned char>(*_at) < ' ')
                Fail("A text ends on its line; a line break in it is written \\n.");
            if (*_at == '\\')
                ParseEscape(text);
            else
                text.push_back(*_at);
        }
        if (_at == _end) Fail("The text does not end.");
        _at++;
        return text;
    }

    void ParseEscape(std::string& text) {
        constexpr std::string_view names = "\"\\/bfnrt", characters = "\"\\/\b\f\n\r\t";
        if (++_at == _end) Fail("The text does not end.");
        if (const size_t index = names.find(*_at); index != std::string_view::npos)
            return text.push_back(characters[index]);
        if (*_at != 'u') Fail("There is no such escape.");
        std::u16string units(1, ParseUnit());
        if (units[0] >= 0xD800 && units[0] < 0xDC00 && std::string_view(_at + 1, _end).starts_with("\\u")) {
            _at += 2;
            units.push_back(ParseUnit());
        }
        text.append(Utf8::FromUtf16(units));
    }

    // Four hexadecimal digits after the u; ends on the last.
    char16_t ParseUnit() {
        uint16_t unit = 0;
        if (_end - _at < 5 || std::from_chars(_at + 1, _at + 5, unit, 16).ptr != _at + 5)
            Fail("Four hexadecimal digits are expected.");
        _at += 4;
        return unit;
    }

    const String& _name;
    const char *_at, *_end, *_line;
    const char* _counted = _line; // the place whose column is _column
    int32_t _lineNumber = 1, _column = 1;
};

// The map that is all a type holds; nullptr when there is more to it.
const Member* FindOnlyMap(const Type& type) {
    const Member* only = nullptr;
    for (const Member& member : type.members) {
        if (!member.CanBeSet()) continue;
        if (only || member.type().kind != Kind::Map) return nullptr;
        only = &member;
    }
    return type.bases.empty() ? only : nullptr;
}

} // namespace

const AuthoredValue* AuthoredValue::Find(std::string_view name) const {
    for (const Member& member : members)
        if (member.name == name) return &member.value;
    return nullptr;
}

AuthoredFile::AuthoredFile(String name, std::string_view text)
    : _name(std::move(name)), _root(Parser(_name, text).Parse()) {}

void AuthoredFile::Fail(const AuthoredValue& at, const String& message) const {
    throw FormatException(Place(_name, at.line, at.column) + message);
}

void AuthoredReader::Expect(const AuthoredValue& value, Written kind, const String& name) const {
    if (value.kind != kind) _file.Fail(value, "This is no " + name + ".");
}

void AuthoredReader::ReadInto(const AuthoredValue& value, const Type& type, void* to) {
    switch (type.kind) {
    case Kind::Bool:
        Expect(value, Written::Bool, type.name);
        *static_cast<bool*>(to) = value.text == "true";
        return;
    case Kind::Integer:
    case Kind::Id:
    case Kind::Floating: return ReadNumber(value, type, to);
    case Kind::Decimal: return ReadParsed<Decimal>(value, type, to);
    case Kind::DateTime: return ReadParsed<DateTime>(value, type, to);
    case Kind::TimeSpan: // in seconds
        if (const double ticks = std::round(Read<double>(value) * 1e7); FitsInteger<int64_t>(ticks))
            *static_cast<TimeSpan*>(to) = TimeSpan(static_cast<int64_t>(ticks));
        else
            _file.Fail(value, "No TimeSpan is that long.");
        return;
    case Kind::Text:
        if (value.kind != Written::Null) Expect(value, Written::Text, type.name);
        *static_cast<String*>(to) = value.text;
        return;
    case Kind::Enum: return ReadEnum(value, type, to);
    case Kind::Object:
        if (value.kind == Written::List) return ReadInOrder(value, type, to);
        if (value.kind == Written::Text && type == TypeOf<Color>()) {
            *static_cast<Color*>(to) = ReadColor(value);
            return;
        }
        if (const Member* map = FindOnlyMap(type)) return ReadMember(value, *map, to);
        if ((value.kind == Written::Number || value.kind == Written::Text) && type.bases.empty() &&
            !type.members.empty()) {
            for (const Member& member : type.members) ReadMember(value, member, to);
            return;
        }
        return ReadMembers(value, type, to);
    case Kind::Optional:
        if (value.kind == Written::Null) return type.Clear(to);
        return ReadInto(value, type.element(), type.Make(to, type.element()));
    case Kind::Owner:
    case Kind::Shared: return ReadOwned(value, type, to);
    case Kind::Link:
    case Kind::Handle:
        if (value.kind == Written::Null) return type.Clear(to);
        return ReadReference(value, type, to);
    case Kind::List:
    case Kind::Set:
    case Kind::Map: return ReadItems(value, type, to);
    case Kind::Any: *static_cast<Any*>(to) = ReadAny(value); return;
    }
}

void AuthoredReader::ReadReference(const AuthoredValue& value, const Type& type, void*) {
    _file.Fail(value, "A " + type.name + " can't be written here.");
}

template<class T> void AuthoredReader::ReadParsed(const AuthoredValue& value, const Type& type, void* to) {
    const std::optional<T> parsed =
        value.kind == Written::Number || value.kind == Written::Text ? TryParse<T>(value.text) : std::nullopt;
    if (!parsed) _file.Fail(value, "This is no " + type.name + ".");
    *static_cast<T*>(to) = *parsed;
}

Color AuthoredReader::ReadColor(const AuthoredValue& value) {
    Color color;
    ReadParsed<Color>(value, TypeOf<Color>(), &color);
    return color;
}

void AuthoredReader::ReadNumber(const AuthoredValue& value, const Type& type, void* to) {
    Expect(value, Written::Number, type.name);
    if (type.kind == Kind::Floating) {
        if (type.size == sizeof(float))
            ReadParsed<float>(value, type, to);
        else
            ReadParsed<double>(value, type, to);
        return;
    }
    const std::optional<int64_t> number =
        type.isSigned ? TryParse<int64_t>(value.text) : std::optional<int64_t>(TryParse<uint64_t>(value.text));
    if (number) type.WriteInteger(to, *number);
    if (!number || type.ReadInteger(to) != *number) _file.Fail(value, value.text + " is no " + type.name + ".");
}

void AuthoredReader::ReadEnum(const AuthoredValue& value, const Type& type, void* to) {
    Expect(value, Written::Text, type.name);
    const std::optional<int64_t> named = type.ValueOf(value.text);
    if (!named) _file.Fail(value, type.name + " has no value \"" + value.text + "\".");
    type.WriteInteger(to, *named);
}

void AuthoredReader::ReadOwned(const AuthoredValue& value, const Type& type, void* to) {
    if (value.kind == Written::Null) return type.Clear(to);
    const Type* exact = &type.element();
    if (const AuthoredValue* name = value.Find("@type")) {
        exact = FindType(name->text);
        if (!exact || !exact->Is(type.element()))
            _file.Fail(*name, "\"" + name->text + "\" is no " + type.element().name + ".");
    }
    if (!exact->CanCreate()) _file.Fail(value, "\"@type\" must say which " + exact->name + " this is.");
    void* object = type.Make(to, *exact);
    if (exact->kind == Kind::Object)
        ReadMembers(value, *exact, object, {"@type"});
    else
        ReadInto(value, *exact, object);
}

void AuthoredReader::ReadItems(const AuthoredValue& value, const Type& type, void* to) {
    if (value.kind == Written::Null) return type.Clear(to);
    type.Renew(to);
    Expect(value, type.kind == Kind::Map ? Written::Object : Written::List, type.name);
    if (type.kind == Kind::List) {
        for (const AuthoredValue& item : value.items) ReadInto(item, type.element(), type.container->add(to, nullptr));
        return;
    }
    // Keys, and the items of sets, are made beside the container and moved in.
    const Type& moved = type.kind == Kind::Map ? type.key() : type.element();
    auto add = [&](const AuthoredValue& at, auto&& read) {
        const OwnedValue key = moved.Create();
        read(key.get());
        try {
            return type.container->add(to, key.get());
        } catch (const ArgumentException& error) {
            _file.Fail(at, error.Message());
        }
    };
    for (const AuthoredValue& item : value.items) add(item, [&](void* place) { ReadInto(item, moved, place); });
    for (const auto& [name, own] : value.members) {
        // A key is a text in JSON, whatever it is here.
        const bool isText = moved.kind == Kind::Text || moved.kind == Kind::Enum || moved.kind == Kind::Link;
        const AuthoredValue key{
            .kind = isText ? Written::Text : Written::Number, .line = own.line, .column = own.column, .text = name};
        ReadInto(own, type.element(), add(own, [&](void* place) { ReadInto(key, moved, place); }));
    }
}

void AuthoredReader::ReadMembers(
    const AuthoredValue& value, const Type& type, void* to, std::initializer_list<std::string_view> except) {
    Expect(value, Written::Object, type.name);
    const Member* member = nullptr;
    for (const auto& [name, own] : value.members) {
        if (std::find(except.begin(), except.end(), name.View()) != except.end()) continue;
        member = type.FindMember(name, member);
        if (!member) _file.Fail(own, type.name + " has no member \"" + name + "\".");
        ReadMember(own, *member, to);
    }
}

void AuthoredReader::ReadMember(const AuthoredValue& value, const Member& member, void* object) {
    if (void* data = member.Find(object)) return ReadInto(value, member.type(), data);
    if (!member.CanBeSet()) _file.Fail(value, "\"" + String(member.name) + "\" can only be read.");
    const OwnedValue read = member.type().Create();
    ReadInto(value, member.type(), read.get());
    member.Set(object, read.get());
}

void AuthoredReader::ReadInOrder(const AuthoredValue& value, const Type& type, void* to) {
    if (value.items.size() > type.members.size() || !type.bases.empty())
        _file.Fail(value, "This is no " + type.name + ".");
    for (size_t i = 0; i < value.items.size(); i++) ReadMember(value.items[i], type.members[i], to);
}

Any AuthoredReader::ReadAny(const AuthoredValue& value) {
    switch (value.kind) {
    case Written::Null: return nullptr;
    case Written::Bool: return value.text == "true";
    case Written::Text: return value.text;
    case Written::Number:
        if (const auto number = TryParse<int32_t>(value.text)) return *number;
        return Parse<double>(value.text);
    default: _file.Fail(value, "A single value is expected.");
    }
}

} // namespace Engine

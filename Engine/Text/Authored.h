#pragma once
#include "Types/Any.h"

namespace Engine {

struct Color;

// A value of a hand-written file: JSON with // and /* */ comments, as used by views, templates, records and animations.
// Errors name file, line and column.
struct AuthoredValue {
    enum class Kind : uint8_t { Null, Bool, Number, Text, List, Object };
    struct Member;

    Kind kind = Kind::Null;
    int32_t line = 1, column = 1;
    String text;                      // of a text; a number or bool as it is written
    std::vector<AuthoredValue> items; // of a list
    std::vector<Member> members;      // of an object, in order

    // An object's member, or nullptr.
    const AuthoredValue* Find(std::string_view name) const;
};

struct AuthoredValue::Member {
    String name;
    AuthoredValue value;
};

// A file's content with its name, for errors.
class AuthoredFile {
public:
    AuthoredFile(String name, std::string_view text);

    const String& Name() const { return _name; }
    const AuthoredValue& Root() const { return _root; }

    // Throws a FormatException like "Views/Menu.json:12:5: ..."
    [[noreturn]] void Fail(const AuthoredValue& at, const String& message) const;

private:
    String _name;
    AuthoredValue _root;
};

// Fills described objects with what was written. Members that are left out stay as they are; unknown ones are an error.
// Short forms: an object of plain fields may be a list of their values, as [0, 1, 0] for a vector, or one value for all
// of them; one of nothing but a map is written as that map, a colour as a text, such as "#FF8800".
// "@type" names the class where a base class or interface is declared.
class AuthoredReader {
public:
    explicit AuthoredReader(const AuthoredFile& file) : _file(file) {}
    virtual ~AuthoredReader() = default;

    template<class T> T Read(const AuthoredValue& value) {
        T read{};
        ReadInto(value, TypeOf<T>(), &read);
        return read;
    }
    // Deserializes into a constructed value of the type.
    void ReadInto(const AuthoredValue& value, const Type& type, void* to);
    // Reads the members of an object, except for those named, which the caller handles.
    void ReadMembers(
        const AuthoredValue& value, const Type& type, void* to, std::initializer_list<std::string_view> except = {});

protected:
    // Throws when the value is of another kind.
    void Expect(const AuthoredValue& value, AuthoredValue::Kind kind, const String& name) const;
    // Resolves a link to a record or a handle to an object; subclasses that know them override it.
    virtual void ReadReference(const AuthoredValue& value, const Type& type, void* to);

    // Reads a colour that is written as a text.
    virtual Color ReadColor(const AuthoredValue& value);

    const AuthoredFile& _file;

private:
    void ReadNumber(const AuthoredValue& value, const Type& type, void* to);
    template<class T> void ReadParsed(const AuthoredValue& value, const Type& type, void* to);
    void ReadEnum(const AuthoredValue& value, const Type& type, void* to);
    void ReadOwned(const AuthoredValue& value, const Type& type, void* to);
    void ReadItems(const AuthoredValue& value, const Type& type, void* to);
    void ReadInOrder(const AuthoredValue& value, const Type& type, void* to);
    void ReadMember(const AuthoredValue& value, const Member& member, void* object);
    Any ReadAny(const AuthoredValue& value);
};

} // namespace Engine

#pragma once
#include "Types/Map.h"

namespace Engine {

struct Type;
using TypeFunction = const Type& (*)();

// Names a type in a call.
template<class T> struct Tag {};

// The description of a type. A type of one's own has one by DESCRIBED(T) beside its declaration and DESCRIBE(T, ...) in
// a source file (Types/Describe.h).
template<class T> const Type& TypeOf() { return DescribeType(Tag<T>()); }

#define DESCRIBED(T) const ::Engine::Type& DescribeType(::Engine::Tag<T>);

enum class Kind : uint8_t {
    Bool,
    Integer,  // 1 to 8 bytes, signed or not
    Floating, // float or double
    Decimal,
    DateTime,
    TimeSpan,
    Text,
    Enum,
    Object,   // a class or struct with members
    Id,       // a typed id: an int32 of its own type
    Optional, // a value or none
    Owner,    // a unique pointer, or none
    Shared,   // a shared pointer, or none
    Link,     // a Ref to a record, or none
    Handle,   // a Handle to an engine object, or none
    List,
    Set,
    Map,
    Any,
};

enum class Marker : uint8_t {
    Property = 1,  // comes before the fields in JSON
    Unique = 2,    // no two rows of a table have the same
    Volatile = 4,  // may change without notice
    Immutable = 8, // never changes
};

// A part of an object that can be reached by name: data at a place in it, or a pair of functions.
struct Member {
    String name;
    TypeFunction type;
    int32_t offset = -1; // in the object that declares it; -1 when it is reached by functions
    uint8_t markers = 0;
    const void* (*get)(
        void* self, void* buffer) = nullptr; // where the value is: in the buffer if it had to be made there
    void (*set)(void* self, const void* value) = nullptr;

    bool Has(Marker marker) const { return markers & static_cast<uint8_t>(marker); }
};

// A member function that can be called by name, with one argument or none.
struct Action {
    String name;
    TypeFunction argument = nullptr;
    void (*call)(void* self, const void* argument);
};

struct BaseType {
    TypeFunction type;
    void* (*cast)(void* object); // from the derived object to its base part
    int32_t offset;              // the same as a distance; -1 for a virtual base
};

struct EnumValue {
    String name;
    int64_t value;
};

// What can be done with any value of a type; what can't is null.
struct ValueOperations {
    void (*construct)(void* at) = nullptr;
    void (*copy)(void* at, const void* from) = nullptr;
    void (*destroy)(void* at) = nullptr;
    bool (*equal)(const void* a, const void* b) = nullptr;
};

// A whole object with its exact class.
struct ExactObject {
    const Type* type;
    void* object;
};

// Of an optional value, a pointer, a link or a handle.
struct HolderOperations {
    void* (*get)(const void* holder);         // what it holds, or nullptr
    void (*hold)(void* holder, void* object); // an owner takes the object over; nullptr empties each of them
    void* (*make)(void* holder);              // optional values only: a new value in it
    ExactObject (*exact)(const void* holder); // of what it holds, which must be there
};

// Of lists, sets and maps.
struct ContainerOperations {
    using Visit = void (*)(void* context, const void* key, const void* value);

    int32_t (*count)(const void* container); // -1 when it is absent
    void (*reset)(void* container, bool isAbsent);
    void (*each)(const void* container, void* context, Visit visit); // keys of maps only
    // Makes room for one more and returns it; the key of a map is moved from, as is the item of a set, which returns
    // nullptr.
    void* (*add)(void* container, void* keyOrItem);
};

// Everything that can be asked about a type at run time. One object a type, alive as long as the program.
struct Type {
    String name, fullName; // "HeroRef", "Kvd.Heroes.HeroRef"; a nested type's full name is "Outer+Inner"
    Kind kind;
    uint32_t size = 0;
    bool isSigned = false;
    bool isAbstract = false;
    std::vector<BaseType> bases; // the base class, then the interfaces
    std::vector<Member> members; // its own, in order
    std::vector<Action> actions;
    std::vector<EnumValue> values;
    TypeFunction element = nullptr; // of a holder or container
    TypeFunction key = nullptr;     // of a map
    const ValueOperations* value = nullptr;
    const HolderOperations* holder = nullptr;
    const ContainerOperations* container = nullptr;

    // Is it this type, or derived from it?
    bool Is(const Type& base) const;
    // The part of the object that is of the base type; nullptr when the object has none.
    void* Cast(void* object, const Type& base) const;

    // By name, in the type itself and then in its bases; nullptr when there is none. The object becomes the part of it
    // that the member belongs to.
    const Member* FindMember(std::string_view name, void*& object) const;
    const Member* FindMember(std::string_view name) const;

    // A new object; whoever takes it over deletes it. An error when the type can't be made.
    void* Create() const;
    void Delete(void* object) const;

    // An enumeration's name for a value: the value's own, several flags joined by ", ", or the number.
    String NameOf(int64_t value) const;
    // The value of a name, or none.
    std::optional<int64_t> ValueOf(std::string_view name) const;

    // Reads and writes a number of the size of an enumeration, an integer or an id.
    int64_t ReadInteger(const void* at) const;
    void WriteInteger(void* at, int64_t value) const;
};

inline bool operator==(const Type& a, const Type& b) { return &a == &b; }

// Of all described types: by full name, or by a short name that only one of them has; nullptr when there is none.
const Type* FindType(std::string_view name);
const Type* FindType(const std::type_info& info);
std::vector<const Type*> AllTypes();

// The exact class of an object, if it is described, or else its declared one.
template<class T> const Type& TypeOf(const T& object) {
    if constexpr (std::is_polymorphic_v<T>)
        if (const Type* exact = FindType(typeid(object))) return *exact;
    return TypeOf<T>();
}

// The part of a name after its last point or colon.
std::string_view ShortName(std::string_view name);

// An object without regard to what it is referred to as; an error when its class is not described.
const Type& FindExactType(const std::type_info& info);
template<class T> ExactObject ExactOf(T& object) {
    if constexpr (std::is_polymorphic_v<T>)
        return {&FindExactType(typeid(object)), dynamic_cast<void*>(&object)};
    else
        return {&TypeOf<T>(), &object};
}

// Makes a type known by name, without describing it yet.
struct TypeEntry {
    TypeEntry(std::string_view fullName, std::string_view ownName, const std::type_info& info, TypeFunction type);

    std::string_view fullName, ownName;
    const std::type_info& info;
    TypeFunction type;
    TypeEntry* next;
};

} // namespace Engine

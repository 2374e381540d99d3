#pragma once
#include "Types/String.h"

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
    Property = 1,  // comes before the fields
    Unique = 2,    // no two rows of a table have the same
    Volatile = 4,  // may change without notice
    Immutable = 8, // never changes
};

// A base class or interface of a type, or of one of its bases.
struct BaseType {
    const Type* type;
    int32_t offset;              // where this part lies in the object
    void* (*cast)(void* object); // finds it instead when the base is virtual
    const BaseType* rest;        // the way on from there, for a base of a base

    bool IsFixed() const { return !cast && !rest; }
    // Returns the address of this base within the object.
    void* Cast(void* object) const {
        object = cast ? cast(object) : static_cast<char*>(object) + offset;
        return rest ? rest->Cast(object) : object;
    }
};

// A member or action that can be found by name. Functions take the base of the object that declares them.
struct NamedPart {
    std::string_view name;
    const BaseType* base = nullptr; // that declares it, when the type itself does not

    void* Self(void* object) const { return base ? base->Cast(object) : object; }
};

// Data in an object, or a function name() that may have a name(value) beside it. Its value is read by a MemberValue.
struct Member : NamedPart {
    TypeFunction type;
    int32_t offset = -1;                                      // of data; -1 when functions reach it
    const void* (*getter)(void* self, void* place) = nullptr; // where the value is: in the place if it was made there
    void (*setter)(void* self, const void* value) = nullptr;
    uint8_t markers = 0;

    bool Has(Marker marker) const { return markers & static_cast<uint8_t>(marker); }
    bool CanBeSet() const { return offset >= 0 || setter; }
    // Returns the address of the field, or nullptr for a property with functions.
    void* Find(void* object) const { return offset < 0 ? nullptr : static_cast<char*>(Self(object)) + offset; }
    // Calls the setter; a field is written through Find.
    void Set(void* object, const void* value) const { setter(Self(object), value); }
};

// A member function that can be called by name, with one argument or none.
struct Action : NamedPart {
    TypeFunction argument;
    void (*function)(void* self, const void* argument);

    void Call(void* object, const void* argument = nullptr) const { function(Self(object), argument); }
};

struct EnumValue {
    String name;
    int64_t value;
};

// The type-erased operations of a value; unsupported ones are null. Polymorphic objects are not copied.
struct ValueOperations {
    void (*construct)(void* at);
    void (*copy)(void* at, const void* from);
    void (*destroy)(void* at);
    bool (*equal)(const void* a, const void* b);
};

// How to use a value that holds another one: an optional value, a pointer, a link or a handle.
struct HolderOperations {
    void* (*get)(const void* holder); // what it holds, or nullptr
    // Constructs a holder of this object where there is an empty one; an optional value makes its own, a shared pointer
    // shares it with its owner.
    void (*construct)(void* at, void* object, std::shared_ptr<void>&& owner);
};

// How to use a list, a set or a map.
struct ContainerOperations {
    int32_t entrySize, valueOffset; // how entries lie in a row, and a value in its entry
    // Makes room for one more and returns it; the key of a map is moved from, as is the item of a set, which returns
    // nullptr.
    void* (*add)(void* container, void* keyOrItem);
    // Makes room for as many at once.
    void (*reserve)(void* container, int32_t count);
};

// A whole object with its exact class.
struct ExactObject {
    const Type* type;
    void* object;
};

// The compile-time facts about a type.
struct TypeShape {
    Kind kind;
    uint32_t size;
    bool isSigned;
    const ValueOperations* value;
    const HolderOperations* holder;
    const ContainerOperations* container;
    TypeFunction element; // of a holder or container
    TypeFunction key;     // of a map
    // Returns the dynamic type and the start of an object of a polymorphic class.
    std::pair<const std::type_info*, void*> (*findExact)(void* object);
    // Makes an object of a class that derives from enable_shared_from_this.
    std::shared_ptr<void> (*makeShared)();
};

struct ValueDeleter {
    const Type* type;
    void operator()(void* value) const;
};
// A value whose type is known at run time only.
using OwnedValue = std::unique_ptr<void, ValueDeleter>;

// The run-time description of a type. Each type has one, which lives as long as the program.
struct Type : TypeShape {
    String name, fullName;       // "HeroRef", "Kvd.Heroes.HeroRef"; a nested type's full name is "Outer+Inner"
    std::vector<BaseType> bases; // the base class with its own bases, then the interfaces with theirs
    std::vector<Member> members; // its own and those of its bases, each name once; properties before fields
    std::vector<Action> actions;
    std::vector<EnumValue> values; // in the order of unsigned numbers

    // Returns whether this is that type or derives from it.
    bool Is(const Type& base) const;
    // Returns the address of a base within the object, or nullptr.
    void* Cast(void* object, const Type& base) const;
    const BaseType* FindBase(const Type& base) const;

    // Finds a member by its name; nullptr if there is none. A search may begin behind the member that was found last,
    // as most come in order.
    const Member* FindMember(std::string_view name, const Member* last = nullptr) const;
    const Action* FindAction(std::string_view name) const;

    bool CanCreate() const { return value && value->construct; }
    OwnedValue Create() const;
    std::shared_ptr<void> CreateShared() const;

    // Resets a value to its default: zero, an empty container, an empty holder.
    void Renew(void* value) const;
    // Resets a value to its default, but makes a container absent.
    void Clear(void* value) const;

    // Constructs an object of this class in an optional, a unique pointer or a shared pointer, and returns it.
    void* Make(void* holder, const Type& exact) const;
    // Points a link or a handle at this object.
    void Refer(void* holder, void* object) const;

    // Returns the object with its dynamic type; throws when that is not described.
    ExactObject Exact(void* object) const;

    // An enumeration's name for a value: the value's own, several flags joined by ", ", or the number.
    String NameOf(int64_t value) const;
    // Parses the name of an enumeration's value; returns nothing for an unknown one.
    std::optional<int64_t> ValueOf(std::string_view text) const;

    // Reads and writes a number of the size of an enumeration, an integer or an id.
    int64_t ReadInteger(const void* at) const;
    void WriteInteger(void* at, int64_t value) const;

private:
    void CheckCreate() const {
        if (!CanCreate()) ThrowCreate();
    }
    [[noreturn]] void ThrowCreate() const;
};

inline bool operator==(const Type& a, const Type& b) { return &a == &b; }

// Reads a member: it refers to a field, or holds a copy of what a getter returns.
class MemberValue {
public:
    static constexpr size_t LargestCopy = 64;

    MemberValue(const Member& member, const void* object);
    ~MemberValue() {
        if (_value == _copy) _type.value->destroy(_copy);
    }
    MemberValue(const MemberValue&) = delete;
    MemberValue& operator=(const MemberValue&) = delete;

    const void* Get() const { return _value; }

private:
    const Type& _type;
    const void* _value;
    alignas(16) std::byte _copy[LargestCopy];
};

// Walks a list, set or map of any type: for (ItemWalk item(type, container); item.Next();) { ... }
class ItemWalk {
public:
    ItemWalk(const Type& type, const void* container) : _type(type), _container(container) {}

    bool Next();
    // Key of the current entry, if the container is a map.
    const void* Key() const { return _entry; }
    const void* Value() const { return _entry + _type.container->valueOffset; }

private:
    const Type& _type;
    const void* _container;
    const std::byte* _entry = nullptr;
    int32_t _index = -1;
};

// Finds a described type by its full name or an unambiguous short name; returns nullptr otherwise.
const Type* FindType(std::string_view name);
const Type* FindType(const std::type_info& info);
std::vector<const Type*> AllTypes();

// The exact class of an object, if it is described, or else its declared one.
template<class T> const Type& TypeOf(const T& object) {
    if constexpr (std::is_polymorphic_v<T>)
        if (const Type* exact = FindType(typeid(object))) return *exact;
    return TypeOf<T>();
}

// Returns the object with its dynamic type; throws when that is not described.
template<class T> ExactObject ExactOf(T& object) { return TypeOf<T>().Exact(&object); }

// "HeroRef" of "Kvd::Heroes::HeroRef".
std::string_view ShortName(std::string_view name);

// Registers a type by name; it is described lazily.
struct TypeEntry {
    TypeEntry(std::string_view fullName, std::string_view ownName, const std::type_info& info, TypeFunction type);

    std::string_view fullName, ownName;
    const std::type_info& info;
    TypeFunction type;
    TypeEntry* next;
};

} // namespace Engine

#include "Types/DateTime.h"
#include "Types/Decimal.h"
#include "Types/Describe.h"

namespace Engine {

namespace {

TypeEntry* entries = nullptr;

// "Kvd::Heroes::Outer::Inner" and "Outer::Inner" give "Kvd.Heroes.Outer+Inner".
String PlainName(std::string_view fullName, std::string_view ownName) {
    const String space = String(fullName.substr(0, fullName.size() - ownName.size())).Replace("::", ".");
    return space + String(ownName).Replace("::", "+");
}

struct Registry {
    Map<String, const TypeEntry*> byName;
    Map<const char*, const TypeEntry*> byClass;

    Registry() {
        for (const TypeEntry* entry = entries; entry; entry = entry->next) {
            byName.Set(PlainName(entry->fullName, entry->ownName), entry);
            byClass.Set(entry->info.name(), entry);
        }
        Set<String> taken;
        for (const TypeEntry* entry = entries; entry; entry = entry->next) {
            const String name = ShortName(entry->ownName);
            // A short name that several types have names none of them.
            if (!taken.Add(name))
                byName.Set(name, nullptr);
            else if (!byName.Contains(name))
                byName.Add(name, entry);
        }
    }

    static const Registry& Get() {
        static const Registry& registry = *new Registry;
        return registry;
    }
};

} // namespace

std::string_view ShortName(std::string_view name) { return name.substr(name.find_last_of(".:+") + 1); }

TypeEntry::TypeEntry(std::string_view fullName, std::string_view ownName, const std::type_info& info, TypeFunction type)
    : fullName(fullName), ownName(ownName), info(info), type(type), next(entries) {
    entries = this;
}

const Type* FindType(std::string_view name) {
    const TypeEntry* const* found = Registry::Get().byName.Find(name);
    return found && *found ? &(*found)->type() : nullptr;
}

const Type* FindType(const std::type_info& info) {
    const TypeEntry* const* found = Registry::Get().byClass.Find(info.name());
    return found ? &(*found)->type() : nullptr;
}

const Type& FindExactType(const std::type_info& info) {
    if (const Type* type = FindType(info)) return *type;
    throw InvalidOperationException("The class " + Demangle(info.name()) + " is not described.");
}

std::vector<const Type*> AllTypes() {
    std::vector<const Type*> types;
    for (const TypeEntry* entry = entries; entry; entry = entry->next) types.push_back(&entry->type());
    return types;
}

bool Type::Is(const Type& base) const {
    return *this == base ||
           std::any_of(bases.begin(), bases.end(), [&](const BaseType& own) { return own.type().Is(base); });
}

void* Type::Cast(void* object, const Type& base) const {
    if (*this == base) return object;
    for (const BaseType& own : bases)
        if (own.type().Is(base)) return own.type().Cast(own.cast(object), base);
    return nullptr;
}

const Member* Type::FindMember(std::string_view wanted, void*& object) const {
    for (const Member& member : members)
        if (member.name == wanted) return &member;
    for (const BaseType& own : bases) {
        void* part = object ? own.cast(object) : nullptr;
        if (const Member* member = own.type().FindMember(wanted, part)) {
            object = part;
            return member;
        }
    }
    return nullptr;
}

const Member* Type::FindMember(std::string_view wanted) const {
    void* none = nullptr;
    return FindMember(wanted, none);
}

void* Type::Create() const {
    if (isAbstract || !value || !value->construct)
        throw InvalidOperationException("An object of " + fullName + " can't be made.");
    void* object = ::operator new(size);
    try {
        value->construct(object);
    } catch (...) {
        ::operator delete(object);
        throw;
    }
    return object;
}

void Type::Delete(void* object) const {
    value->destroy(object);
    ::operator delete(object);
}

String Type::NameOf(int64_t number) const {
    for (const EnumValue& own : values)
        if (own.value == number) return own.name;
    String names;
    int64_t left = number;
    for (const EnumValue& own : values) {
        if (own.value == 0 || (own.value & ~left) != 0) continue;
        left &= ~own.value;
        names = names.IsNull() ? own.name : names + ", " + own.name;
    }
    return left == 0 && !names.IsNull() ? names : String(std::to_string(number));
}

std::optional<int64_t> Type::ValueOf(std::string_view wanted) const {
    for (const EnumValue& own : values)
        if (own.name == wanted) return own.value;
    return std::nullopt;
}

int64_t Type::ReadInteger(const void* at) const {
    auto read = [at]<class S, class U>(S, U, bool isSigned) -> int64_t {
        return isSigned ? static_cast<int64_t>(*static_cast<const S*>(at))
                        : static_cast<int64_t>(*static_cast<const U*>(at));
    };
    switch (size) {
    case 1: return read(int8_t(), uint8_t(), isSigned);
    case 2: return read(int16_t(), uint16_t(), isSigned);
    case 4: return read(int32_t(), uint32_t(), isSigned);
    default: return *static_cast<const int64_t*>(at);
    }
}

void Type::WriteInteger(void* at, int64_t number) const {
    memcpy(at, &number, size); // the low bytes come first on every machine that we run on
}

// A description lives as long as the program.
TypeBuilderBase::TypeBuilderBase(std::string_view ownName, std::string_view fullName, Kind kind, uint32_t size)
    : _type(
          *new Type{.name = ShortName(ownName), .fullName = PlainName(fullName, ownName), .kind = kind, .size = size}) {
}

Member& TypeBuilderBase::Add(std::string_view name, TypeFunction type, int64_t offset, Marker marker) {
    return _type.members.emplace_back(name, type, static_cast<int32_t>(offset), static_cast<uint8_t>(marker));
}

void TypeBuilderBase::AddFields(std::initializer_list<DataMember> fields) {
    for (const auto& [name, type, offset] : fields) Add(name, type, static_cast<int64_t>(offset), Marker{});
}

void TypeBuilderBase::AddBase(TypeFunction type, void* (*cast)(void*), int32_t offset) {
    _type.bases.push_back({type, cast, offset});
}

void TypeBuilderBase::AddAction(std::string_view name, TypeFunction argument, void (*call)(void*, const void*)) {
    _type.actions.push_back({name, argument, call});
}

void TypeBuilderBase::AddValue(std::string_view name, int64_t value) { _type.values.push_back({name, value}); }

void TypeBuilderBase::Mark(Marker marker, std::string_view names) {
    for (const String& name : String(names).Split(",")) {
        const auto member = std::find_if(
            _type.members.begin(), _type.members.end(), [&](auto& own) { return own.name == name.Trim(); });
        if (member == _type.members.end())
            throw InvalidOperationException(_type.fullName + " has no member of its own named " + name);
        member->markers |= static_cast<uint8_t>(marker);
    }
}

template<class T> static Type MakeInteger(const char* name) {
    Type type = MakeType<T>(Kind::Integer, name);
    type.isSigned = std::is_signed_v<T>;
    return type;
}

#define VALUE_TYPE(T, ...)                                                                                             \
    const Type& DescribeType(Tag<T>) {                                                                                 \
        static const Type& type = *new Type(__VA_ARGS__);                                                              \
        return type;                                                                                                   \
    }

VALUE_TYPE(bool, MakeType<bool>(Kind::Bool, "Boolean"))
VALUE_TYPE(int8_t, MakeInteger<int8_t>("SByte"))
VALUE_TYPE(uint8_t, MakeInteger<uint8_t>("Byte"))
VALUE_TYPE(int16_t, MakeInteger<int16_t>("Int16"))
VALUE_TYPE(uint16_t, MakeInteger<uint16_t>("UInt16"))
VALUE_TYPE(int32_t, MakeInteger<int32_t>("Int32"))
VALUE_TYPE(uint32_t, MakeInteger<uint32_t>("UInt32"))
VALUE_TYPE(int64_t, MakeInteger<int64_t>("Int64"))
VALUE_TYPE(uint64_t, MakeInteger<uint64_t>("UInt64"))
VALUE_TYPE(float, MakeType<float>(Kind::Floating, "Single"))
VALUE_TYPE(double, MakeType<double>(Kind::Floating, "Double"))
VALUE_TYPE(String, MakeType<String>(Kind::Text, "String"))
VALUE_TYPE(Decimal, MakeType<Decimal>(Kind::Decimal, "Decimal"))
VALUE_TYPE(DateTime, MakeType<DateTime>(Kind::DateTime, "DateTime"))
VALUE_TYPE(TimeSpan, MakeType<TimeSpan>(Kind::TimeSpan, "TimeSpan"))

} // namespace Engine

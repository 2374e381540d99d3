#include "Types/DateTime.h"
#include "Types/Decimal.h"
#include "Types/Describe.h"
#include "Types/Fixed.h"

#include <charconv>

namespace Engine {

namespace {

TypeEntry* entries = nullptr;

// The parts of a name that stand between "::"; what a template is made of belongs to its part.
std::vector<std::string_view> Parts(std::string_view name) {
    std::vector<std::string_view> parts;
    size_t start = 0;
    int depth = 0;
    for (size_t i = 0; i < name.size(); i++) {
        depth += (name[i] == '<') - (name[i] == '>');
        if (depth == 0 && name[i] == ':') {
            parts.push_back(name.substr(start, i - start));
            start = ++i + 1;
        }
    }
    parts.push_back(name.substr(start));
    return parts;
}

// "Kvd::Heroes::Outer::Inner" and "Outer::Inner" give "Kvd.Heroes.Outer+Inner".
String PlainName(std::string_view fullName, std::string_view ownName) {
    const auto parts = Parts(fullName);
    const size_t nested = parts.size() - Parts(ownName).size() + 1;
    std::string name(parts[0]);
    for (size_t i = 1; i < parts.size(); i++) name.append(i < nested ? "." : "+").append(parts[i]);
    return name;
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

// Puts what counts an object's owners behind the object, in the same memory, as std::make_shared does.
template<class T> struct BehindObject {
    using value_type = T;
    static constexpr size_t Room = 48;

    void* object;
    size_t size;

    BehindObject(void* object, size_t size) : object(object), size(size) {}
    template<class U> BehindObject(const BehindObject<U>& other) : object(other.object), size(other.size) {}

    T* allocate(size_t) {
        static_assert(sizeof(T) <= Room && alignof(T) <= alignof(void*));
        return reinterpret_cast<T*>(static_cast<std::byte*>(object) + size);
    }
    void deallocate(T*, size_t) { ::operator delete(object); }
};

} // namespace

std::string_view ShortName(std::string_view name) { return Parts(name).back(); }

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

std::vector<const Type*> AllTypes() {
    std::vector<const Type*> types;
    for (const TypeEntry* entry = entries; entry; entry = entry->next) types.push_back(&entry->type());
    return types;
}

void ValueDeleter::operator()(void* value) const {
    type->value->destroy(value);
    ::operator delete(value);
}

bool Type::Is(const Type& base) const { return *this == base || FindBase(base); }

void* Type::Cast(void* object, const Type& base) const {
    if (*this == base) return object;
    const BaseType* found = FindBase(base);
    return found ? found->Cast(object) : nullptr;
}

const BaseType* Type::FindBase(const Type& base) const {
    for (const BaseType& candidate : bases)
        if (candidate.type == &base) return &candidate;
    return nullptr;
}

const Member* Type::FindMember(std::string_view wanted, const Member* last) const {
    const Member *const first = members.data(), *const end = first + members.size();
    const Member* member = last ? last + 1 : first;
    for (size_t i = 0; i < members.size(); i++, member++) {
        if (member == end) member = first;
        if (member->name == wanted) return member;
    }
    return nullptr;
}

const Action* Type::FindAction(std::string_view wanted) const {
    for (const Action& action : actions)
        if (action.name == wanted) return &action;
    return nullptr;
}

void Type::ThrowCreate() const { throw InvalidOperationException("An object of " + fullName + " can't be made."); }

OwnedValue Type::Create() const {
    CheckCreate();
    std::unique_ptr<void, void (*)(void*)> memory(::operator new(size), ::operator delete);
    value->construct(memory.get());
    return OwnedValue(memory.release(), {this});
}

std::shared_ptr<void> Type::CreateShared() const {
    if (makeShared) return makeShared();
    CheckCreate();
    const size_t end = (size + alignof(void*) - 1) / alignof(void*) * alignof(void*);
    std::unique_ptr<void, void (*)(void*)> memory(::operator new(end + BehindObject<void>::Room), ::operator delete);
    value->construct(memory.get());
    void* object = memory.release();
    return {object, [this](void* own) { value->destroy(own); }, BehindObject<void>(object, end)};
}

void Type::Renew(void* old) const {
    CheckCreate();
    value->destroy(old);
    value->construct(old);
}

void Type::Clear(void* old) const {
    Renew(old);
    if (container) static_cast<ContainerBase*>(old)->_capacity = ContainerBase::Absent;
}

ExactObject Type::Exact(void* object) const {
    if (!findExact) return {this, object};
    const auto [info, start] = findExact(object);
    if (const Type* type = FindType(*info)) return {type, start};
    throw InvalidOperationException("The class " + Demangle(info->name()) + " is not described.");
}

void* Type::Make(void* place, const Type& exact) const {
    Renew(place);
    if (kind == Kind::Optional) {
        holder->construct(place, nullptr, nullptr);
        return holder->get(place);
    }
    if (kind == Kind::Shared) {
        std::shared_ptr<void> owner = exact.CreateShared();
        void* object = owner.get();
        holder->construct(place, exact.Cast(object, element()), std::move(owner));
        return object;
    }
    void* object = exact.Create().release();
    holder->construct(place, exact.Cast(object, element()), nullptr);
    return object;
}

void Type::Refer(void* place, void* object) const {
    Renew(place);
    holder->construct(place, object, nullptr);
}

String Type::NameOf(int64_t number) const {
    for (const EnumValue& entry : values)
        if (entry.value == number) return entry.name;
    String names;
    int64_t remaining = number;
    // From the highest, so that one that stands for several flags goes before each of them.
    for (auto entry = values.rbegin(); entry != values.rend(); ++entry) {
        if (entry->value == 0 || (entry->value & ~remaining) != 0) continue;
        remaining &= ~entry->value;
        names = names.IsNull() ? entry->name : entry->name + ", " + names;
    }
    if (remaining == 0 && !names.IsNull()) return names;
    return isSigned ? std::to_string(number) : std::to_string(static_cast<uint64_t>(number));
}

std::optional<int64_t> Type::ValueOf(std::string_view text) const {
    for (const EnumValue& entry : values)
        if (entry.name == text) return entry.value;
    if (text.find(',') != text.npos) {
        int64_t flags = 0;
        for (const String& name : String(text).Split(",")) {
            const std::optional<int64_t> flag = ValueOf(name.Trim());
            if (!flag) return std::nullopt;
            flags |= *flag;
        }
        return flags;
    }
    auto parse = [&](auto number) -> std::optional<int64_t> {
        int64_t kept = 0;
        const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
        WriteInteger(&kept, number);
        if (error != std::errc() || end != text.end() || ReadInteger(&kept) != static_cast<int64_t>(number))
            return std::nullopt;
        return number;
    };
    return isSigned ? parse(int64_t()) : parse(uint64_t());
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

MemberValue::MemberValue(const Member& member, const void* object) : _type(member.type()) {
    void* from = const_cast<void*>(object); // what reads a member does not change its object
    _value = member.Find(from);
    if (!_value) _value = member.getter(member.Self(from), _copy);
}

bool ItemWalk::Next() {
    const auto& items = *static_cast<const ContainerBase*>(_container);
    int32_t end = items._count;
    _index++;
    if (_type.kind != Kind::List) {
        const auto& index = static_cast<const HashIndex&>(items);
        _index = index.SkipVacant(_index);
        end = index._top;
    }
    _entry = static_cast<const std::byte*>(items._items) + _index * _type.container->entrySize;
    return _index < end;
}

TypeBuilder::TypeBuilder(std::string_view fullName, std::string_view ownName, const TypeShape& shape)
    : _type(*new Type{shape, ShortName(fullName), PlainName(fullName, ownName)}) {}

TypeBuilder& TypeBuilder::Base(const BaseType& base) {
    auto add = [this](const BaseType& direct) {
        if (!_type.FindBase(*direct.type)) _type.bases.push_back(direct);
    };
    add(base);
    for (const BaseType& further : base.type->bases) {
        if (base.cast || further.cast)
            add({further.type, base.offset, base.cast, &further});
        else
            add({further.type, base.offset + further.offset, nullptr, further.rest});
    }
    return *this;
}

TypeBuilder& TypeBuilder::Members(Marker marker, std::initializer_list<Member> members) {
    for (const Member& member : members) _type.members.emplace_back(member).markers = static_cast<uint8_t>(marker);
    return *this;
}

TypeBuilder& TypeBuilder::Actions(std::initializer_list<Action> actions) {
    _type.actions.insert(_type.actions.end(), actions);
    return *this;
}

TypeBuilder& TypeBuilder::Values(std::initializer_list<std::pair<const char*, int64_t>> values) {
    for (const auto& [name, value] : values) _type.values.push_back({name, value});
    std::stable_sort(_type.values.begin(), _type.values.end(), [](const EnumValue& a, const EnumValue& b) {
        return static_cast<uint64_t>(a.value) < static_cast<uint64_t>(b.value);
    });
    return *this;
}

TypeBuilder& TypeBuilder::Mark(Marker marker, std::string_view names) {
    for (const String& name : String(names).Split(",")) {
        const auto member = std::find_if(_type.members.begin(), _type.members.end(),
            [&](const Member& candidate) { return candidate.name == name.Trim(); });
        if (member == _type.members.end())
            throw InvalidOperationException(_type.fullName + " has no member of its own named " + name.Trim());
        member->markers |= static_cast<uint8_t>(marker);
    }
    return *this;
}

// What the type does not declare itself is taken over from its bases; what it does keeps the marks that they gave it.
template<class T> void TypeBuilder::Inherit(std::vector<T> Type::* list) {
    std::vector<T>& items = _type.*list;
    for (const BaseType& base : _type.bases)
        for (const T& inherited : base.type->*list) {
            const auto same =
                std::find_if(items.begin(), items.end(), [&](const T& other) { return other.name == inherited.name; });
            if (same != items.end()) {
                if constexpr (std::same_as<T, Member>) same->markers |= inherited.markers;
                continue;
            }
            items.push_back(inherited);
            items.back().base = inherited.base ? _type.FindBase(*inherited.base->type) : &base;
        }
}

const Type& TypeBuilder::Done() {
    Inherit(&Type::members);
    Inherit(&Type::actions);
    for (Member& member : _type.members)
        if (member.offset >= 0 && member.base && member.base->IsFixed())
            member.offset += std::exchange(member.base, nullptr)->offset;
    std::stable_partition(
        _type.members.begin(), _type.members.end(), [](const Member& member) { return member.Has(Marker::Property); });
    return _type;
}

const Type& MakeType(std::string_view fullName, const TypeShape& shape) {
    std::string name(ShortName(fullName));
    if (shape.element) {
        name += "<";
        if (shape.key) name.append(shape.key().name).append(", ");
        name.append(shape.element().name).append(">");
    }
    return *new Type{shape, name, shape.element ? name : PlainName(fullName, name)};
}

// Every Ref is one pointer, whatever record it leads to.
struct AnyRecord;
constexpr ValueOperations linkValue = ValueOperationsOf<Ref<AnyRecord>>;
constexpr HolderOperations linkHolder = {[](const void* link) -> void* {
    return const_cast<AnyRecord*>(static_cast<const Ref<AnyRecord>*>(link)->Get());
}, [](void* at, void* record, std::shared_ptr<void>&&) { new (at) Ref<AnyRecord>(static_cast<AnyRecord*>(record)); }};

#define VALUE_TYPE(T, NAME, KIND)                                                                                      \
    const Type& DescribeType(Tag<T>) {                                                                                 \
        static const Type& type = MakeType(                                                                            \
            NAME, {.kind = KIND, .size = sizeof(T), .isSigned = std::is_signed_v<T>, .value = &ValueOperationsOf<T>}); \
        return type;                                                                                                   \
    }

VALUE_TYPE(bool, "Boolean", Kind::Bool)
VALUE_TYPE(int8_t, "SByte", Kind::Integer)
VALUE_TYPE(uint8_t, "Byte", Kind::Integer)
VALUE_TYPE(int16_t, "Int16", Kind::Integer)
VALUE_TYPE(uint16_t, "UInt16", Kind::Integer)
VALUE_TYPE(int32_t, "Int32", Kind::Integer)
VALUE_TYPE(uint32_t, "UInt32", Kind::Integer)
VALUE_TYPE(int64_t, "Int64", Kind::Integer)
VALUE_TYPE(uint64_t, "UInt64", Kind::Integer)
VALUE_TYPE(float, "Single", Kind::Floating)
VALUE_TYPE(double, "Double", Kind::Floating)
VALUE_TYPE(String, "String", Kind::Text)
VALUE_TYPE(Decimal, "Decimal", Kind::Decimal)
VALUE_TYPE(Fixed, "Fixed", Kind::Object)
VALUE_TYPE(DateTime, "DateTime", Kind::DateTime)
VALUE_TYPE(TimeSpan, "TimeSpan", Kind::TimeSpan)

} // namespace Engine

#include "Mvvm/BindingPath.h"

#include "Mvvm/Command.h"
#include "Mvvm/IStandIn.h"
#include "Mvvm/ListCollectionAdapter.h"
#include "Streams/DescribeStreams.h"

namespace Kvd::Mvvm {

namespace {

constexpr int MaxParts = 32;

struct PathKey {
    const Type* type;
    String path;
    BindingPath::Prefer prefer;

    friend bool operator==(const PathKey&, const PathKey&) = default;
    uint32_t Hash() const {
        return HashCombine(Hasher<const Type*>()(type), path.Hash() + static_cast<uint32_t>(prefer));
    }
};

const Member* FindMember(const Type& type, std::string_view name) {
    static const Member count = {{"Count"}, &TypeOf<int32_t>, -1, [](void* self, void* place) -> const void* {
        return new (place) int32_t(static_cast<ContainerBase*>(self)->Count());
    }};
    return type.container && name == count.name ? &count : type.FindMember(name);
}

void* Check(void* object) {
    if (!object) throw ArgumentNullException("Element of binding chain cannot be null.", "source");
    return object;
}

} // namespace

const BindingPath& BindingPath::Find(const Type& type, const String& path, Prefer prefer) {
    static auto& known = *new Map<PathKey, std::unique_ptr<const BindingPath>>;
    PathKey key{&type, path, prefer};
    if (const auto* found = known.Find(key)) return **found;
    std::unique_ptr<const BindingPath> made(new BindingPath(type, path, prefer));
    return *known.Add(std::move(key), std::move(made));
}

BindingPath::BindingPath(const Type& type, const String& path, Prefer prefer) : _type(&type) {
    if (path.IsNullOrEmpty()) return;
    const List<String> names = path.Split(".");
    if (names.Count() > MaxParts) throw ArgumentException("The binding path " + path + " is too long.", "path");
    _canWrite = true;
    bool isInRecord = false;
    for (const String& name : names) {
        while (_type->holder) {
            isInRecord |= _type->kind == Kind::Link;
            if (_type->kind != Kind::Optional) _canWrite = !isInRecord; // whether or not the pointer itself can be set
            _type = &_type->element();
        }
        const bool isLast = &name == &names.Last();
        const Member* member = FindMember(*_type, name);
        if (isLast && (!member || prefer == Prefer::Action)) _action = _type->FindAction(name);
        if (_action) break;
        if (!member)
            throw KeyNotFoundException("Cannot find property `" + name + "` in type `" + _type->fullName + "`.");
        _members.push_back(member);
        _canWrite &= member->CanBeSet();
        _isImmutable &= member->Has(Marker::Immutable);
        _isVolatile |= member->Has(Marker::Volatile);
        _type = &member->type();
        if (_type->Is(TypeOf<Source>())) { // which stands for its value
            const Member& value = _type->members[0];
            _members.push_back(&value);
            _canWrite = value.CanBeSet();
            _isImmutable = false;
            _isVolatile = true;
            _type = &value.type();
        }
    }
    if (!_action) return;
    // It is the same whatever the parts before it lead to: they are followed when it is called.
    _type = &TypeOf<ActionValue>();
    _isImmutable = true;
    _canWrite = _isVolatile = false;
}

void* BindingPath::Enter(const Type& type, const void* value) {
    void* object = const_cast<void*>(value);
    for (const Type* holder = &type; object && holder->holder; holder = &holder->element())
        object = holder->holder->get(object);
    return Check(object);
}

template<class F> void BindingPath::Walk(void* object, Members members, F visit) {
    if (members.empty()) return visit(object);
    const MemberValue value(*members[0], object);
    Walk(Enter(members[0]->type(), value.Get()), members.subspan(1), visit);
}

void BindingPath::Visit(const BindingSource& source, const std::function<void(const void* value)>& visitor) const {
    void* object = Check(source.object());
    if (_members.empty()) return visitor(object);
    const Members members(_members);
    Walk(object, members.first(members.size() - 1), [&](void* last) {
        const MemberValue value(*members.back(), last);
        visitor(value.Get());
    });
}

Held<Source> BindingPath::FindStream(const BindingSource& source) const {
    // Further away, another one might take its place.
    if (source.standIn() || _members.size() != 2 || !_members[0]->type().Is(TypeOf<Source>())) return nullptr;
    const MemberValue property(*_members[0], Check(source.object()));
    return static_cast<Source*>(_members[0]->type().Cast(const_cast<void*>(property.Get()), TypeOf<Source>()));
}

bool BindingPath::Read(const BindingSource& source, Any& value) const {
    if (_action) {
        const ActionValue action(source, *this);
        return value.Change(*_type, &action);
    }
    if (source.standIn() && !_members.empty()) {
        const Any sample = source.standIn()->Read(*this);
        return value.Change(sample.GetType(), sample.Data());
    }
    if (_type->container) {
        const auto* old = value.As<std::shared_ptr<CollectionAdapter>>();
        const auto* adapter = old ? dynamic_cast<const ListCollectionAdapter*>(old->get()) : nullptr;
        if (adapter && adapter->IsOf(source, *this)) return false;
        value = std::shared_ptr<CollectionAdapter>(std::make_shared<ListCollectionAdapter>(source, *this));
        return true;
    }
    if (_members.empty()) return value.Change(source.value().GetType(), source.value().Data());
    bool isOther = false;
    const auto take = [&](const void* read) { isOther = value.Change(*_type, read); };
    Visit(source, std::ref(take)); // a std::function would allocate memory for the lambda itself
    return isOther;
}

void BindingPath::Write(const BindingSource& source, const Any& value) const {
    if (source.standIn()) return;
    if (!_canWrite) throw InvalidOperationException("What the binding path leads to can't be written.");
    if (value.GetType() != *_type)
        throw InvalidCastException("A value of type " + value.GetType().fullName + " can't be written to one of type " +
                                   _type->fullName + ".");
    Write(Check(source.object()), _members, value.Data());
}

void BindingPath::Write(void* object, Members members, const void* value) {
    const Member& member = *members[0];
    const Type& type = member.type();
    void* data = member.Find(object);
    if (members.size() > 1) {
        if (data) return Write(Enter(type, data), members.subspan(1), value);
        // What a function returns is changed in a copy, which then takes its place.
        const Any copy(type, MemberValue(member, object).Get());
        Write(Enter(type, copy.Data()), members.subspan(1), value);
        if (member.setter) member.Set(object, copy.Data());
    } else if (data) {
        const Any copy(type, value);
        type.value->destroy(data);
        type.value->copy(data, copy.Data());
    } else {
        member.Set(object, value);
    }
}

void BindingPath::Call(const BindingSource& source, const void* argument) const {
    if (!_action) throw InvalidOperationException("The binding path does not lead to an action.");
    if (source.standIn()) return;
    Walk(Check(source.object()), _members, [&](void* object) { _action->Call(object, argument); });
}

} // namespace Kvd::Mvvm

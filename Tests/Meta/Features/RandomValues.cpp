#include "Features/RandomValues.h"

namespace Kvd::Test {

// Collects the keys of this type in the tables of a state.
static void CollectIds(const Type& idType, const Type& type, const void* value, List<int64_t>& ids) {
    if (type.kind == Kind::Object)
        for (const Member& member : type.members)
            CollectIds(idType, member.type(), MemberValue(member, value).Get(), ids);
    else if (type.kind == Kind::Map && type.key() == idType)
        for (ItemWalk item(type, value); item.Next();) ids.Add(idType.ReadInteger(item.Key()));
}

void RandomValues::Fill(const Type& type, void* value, const GameState& state) {
    switch (type.kind) {
    case Kind::Bool: *static_cast<bool*>(value) = Below(3) > 0; break;
    case Kind::Integer: type.WriteInteger(value, DrawNumber(type)); break;
    case Kind::Enum: type.WriteInteger(value, type.values[Below(type.values.size())].value); break;
    case Kind::Id: type.WriteInteger(value, DrawId(type, state)); break;
    case Kind::Text: *static_cast<String*>(value) = Below(10) ? "text " + std::to_string(Below(1000)) : ""; break;
    case Kind::Link: FillLink(type, value); break;
    case Kind::Object:
        for (const Member& member : type.members)
            if (void* field = member.Find(value)) Fill(member.type(), field, state);
        break;
    case Kind::Optional:
        if (Below(2)) Fill(type.element(), type.Make(value, type.element()), state);
        break;
    case Kind::List:
        for (int32_t count = Below(3); count > 0; count--) AddEntry(type, value, state);
        break;
    case Kind::Set:
    case Kind::Map: AddEntry(type, value, state); break;
    default: break;
    }
}

int64_t RandomValues::DrawNumber(const Type& type) {
    if (Below(8)) return Below(4);
    const int64_t largest = type.size == 8 ? INT64_MAX : INT32_MAX;
    return std::array<int64_t, 5>{-1, 30, 1000, largest, -largest - 1}[Below(5)];
}

int64_t RandomValues::DrawId(const Type& type, const GameState& state) {
    List<int64_t> ids;
    CollectIds(type, TypeOf<GameState>(), &state, ids);
    return ids.IsEmpty() || !Below(10) ? DrawNumber(type) : ids[Below(ids.Count())];
}

void RandomValues::FillLink(const Type& type, void* link) {
    const Type& wanted = type.element();
    if (!_records.Contains(&wanted)) {
        List<void*> found;
        for (const Ref<EntityRef> record : _reference.GetAll<EntityRef>()) {
            const ExactObject exact = ExactOf(const_cast<EntityRef&>(*record));
            if (void* part = exact.type->Cast(exact.object, wanted)) found.Add(part);
        }
        _records.Add(&wanted, std::move(found));
    }
    const List<void*>& records = _records.Get(&wanted);
    if (!records.IsEmpty() && Below(20)) type.Refer(link, records[Below(records.Count())]);
}

void RandomValues::AddEntry(const Type& type, void* container, const GameState& state) {
    if (type.kind == Kind::List) return Fill(type.element(), type.container->add(container, nullptr), state);
    const Type& keyType = type.kind == Kind::Map ? type.key() : type.element();
    const OwnedValue key = keyType.Create();
    Fill(keyType, key.get(), state);
    if (keyType.kind == Kind::Link && !keyType.holder->get(key.get())) return; // JSON has no such keys
    if (void* value = type.container->add(container, key.get())) Fill(type.element(), value, state);
}

} // namespace Kvd::Test

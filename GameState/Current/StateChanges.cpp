#include "Current/StateChanges.h"

#include "Current/StateTable.h"
#include "Diagnostics/Assertion.h"

namespace Kvd::Metagame {

StateElement::StateElement(const Member& member, void* state, IStateChangeEventCollector& collector)
    : _name(member.name), _data(member.Find(state)), _collector(collector),
      _record(RowTypeOf(member.type()) ? *RowTypeOf(member.type()) : member.type()) {
    if (_record == member.type()) return;
    for (const Member& member : _record.members)
        if (member.Has(Marker::Unique)) _unique = &member;
    const Member& items = *member.type().FindMember("items");
    const Type& map = items.type();
    for (ItemWalk row(map, items.Find(_data)); row.Next();) {
        void* record = map.element().holder->get(row.Value());
        if (!record) throw InvalidDataException("A row of " + String(_name) + " has no record.");
        if (_unique) AddKey(map.key().ReadInteger(row.Key()), KeyOf(_unique->Find(record)));
    }
}

void StateElement::Report(StateChange::Kind kind, int32_t id, int32_t offset) const {
    std::string_view property;
    for (const Member& member : _record.members)
        if (member.offset == offset) property = member.name;
    ASSERT(kind != StateChange::Written || !property.empty(), "A member of {0} isn't described, so it isn't saved",
        _record.name);
    _collector.OnStateChange({kind, _name, id, property});
}

StateElement::Key StateElement::KeyOf(const void* value) const {
    const Type& type = _unique->type();
    const void* held = type.holder->get(value);
    // An optional value may be 0, which is not none.
    return type.kind == Kind::Link || !held ? reinterpret_cast<Key>(held) : Key(type.element().ReadInteger(held)) + 1;
}

int32_t StateElement::FindRow(const void* value) const {
    const int32_t* row = _rows.Find(KeyOf(value));
    return row ? *row : -1;
}

void StateElement::AddKey(int32_t id, Key key) {
    if (!key) return;
    if (_rows.Contains(key))
        throw ArgumentException(
            "Two rows of " + String(_name) + " have the same " + _unique->name + ".", _unique->name);
    _rows.Add(key, id);
}

void StateElement::Reindex(int32_t id, const void* before, const void* after) {
    AddKey(id, KeyOf(after));
    _rows.Remove(KeyOf(before));
}

void StateElement::Forget(const void* record) {
    if (_unique) _rows.Remove(KeyOf(_unique->Find(const_cast<void*>(record))));
}

} // namespace Kvd::Metagame

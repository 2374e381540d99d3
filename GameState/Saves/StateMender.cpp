#include "Saves/StateMender.h"

#include "Current/GameState.h"
#include "Text/Parse.h"

namespace Kvd::Meta::Rules {

using namespace JSON;

namespace {

// Calls back for each member that the object has.
template<class N, class F> void EachMember(const Type& type, N& object, F use) {
    for (const Member& member : type.members)
        if (auto* value = object.Members().Find(member.name)) use(member, *value);
}

// A new record has none there either, or an empty container.
void RemoveNulls(Node& object) {
    RemoveIf(object.Members(), [](const String&, const Node& value) { return value.IsNull(); });
}

// What a list has in itself is an entry; what it leads to is part of the record.
bool HasEntries(const Type& list) { return list.element().kind == Kind::Object; }

// Whether rows can do without the member: the rules accept none in it.
bool IsDispensable(const Member& member) {
    constexpr std::string_view Names[] = {"currentPlanRef", "elementalDamageTagRef", "mostDifficultRegionStarted",
        "rarityRef", "resetTask", "segmentationRef", "stateTransitionTask"};
    return std::ranges::find(Names, member.name) != std::end(Names);
}

// Whether a link that the row needs is none.
bool LacksLink(const Type& rowType, const Node& row) {
    return std::ranges::any_of(rowType.members, [&](const Member& member) {
        const Node* link = row.Members().Find(member.name);
        return member.type().kind == Kind::Link && !IsDispensable(member) && (!link || link->IsNull());
    });
}

} // namespace

NodeMap StateMender::Mend(Node& state) const {
    NodeMap setAside;
    RemoveNulls(state);
    EachMember(TypeOf<GameState>(), state, [&](const Member& member, Node& element) {
        const Type& type = member.type();
        if (type.kind != Kind::Object) return;
        if (const Type* rowType = Metagame::RowTypeOf(type)) {
            NodeMap rows = MendTable(*rowType, element);
            if (!rows.IsEmpty()) setAside.Add(member.name, std::move(rows));
            return;
        }
        EachMember(type, element, [&](const Member& member, Node& value) {
            if (IsOrphan(member.type(), value)) value = nullptr;
        });
        MendValue(type, element);
    });
    return setAside;
}

NodeMap StateMender::MendTable(const Type& rowType, Node& table) const {
    const auto unique =
        std::ranges::find_if(rowType.members, [](const Member& member) { return member.Has(Marker::Unique); });
    Set<String> taken;
    NodeMap setAside;
    RemoveNulls(table);
    Node* const items = table.Members().Find("items");
    if (!items) return setAside;
    std::vector<const Member*> dispensable;
    for (const Member& member : rowType.members)
        if (IsDispensable(member)) dispensable.push_back(&member);
    int64_t nextId = 0;
    RemoveIf(items->Members(), [&](const String& id, Node& row) {
        nextId = std::max(nextId, Parse<int64_t>(id) + 1);
        if (row.IsNull()) return true;
        for (const Member* member : dispensable)
            if (Node* value = row.Members().Find(member->name); value && IsOrphan(member->type(), *value))
                *value = nullptr;
        if (_isConverted && LacksLink(rowType, row)) return true;
        if (IsOrphan(rowType, row)) {
            setAside.Add(id, std::move(row));
            return true;
        }
        MendValue(rowType, row);
        const Node* value = unique == rowType.members.end() ? nullptr : row.Members().Find(unique->name);
        return value && !taken.Add(value->ToJson());
    });
    Node& counter = table.Members().GetOrAdd("nextId");
    if (counter.IsNull() || counter.Integer() < nextId) counter = nextId;
    return setAside;
}

bool StateMender::IsOrphan(const Type& type, const Node& value) const {
    if (value.IsNull()) return false;
    switch (type.kind) {
    case Kind::Link: {
        const Ref<EntityRef> record = _reference.Find<EntityRef>(EntityRefId(value.Text()));
        return !record || !TypeOf(*record).Is(type.element());
    }
    case Kind::Optional:
    case Kind::Shared: return IsOrphan(type.element(), value);
    case Kind::Object: {
        bool isOrphan = false;
        EachMember(
            type, value, [&](const Member& member, const Node& child) { isOrphan |= IsOrphan(member.type(), child); });
        return isOrphan;
    }
    case Kind::List:
        return !HasEntries(type) &&
               std::ranges::any_of(value.Items(), [&](const Node& item) { return IsOrphan(type.element(), item); });
    default: return false;
    }
}

void StateMender::MendValue(const Type& type, Node& value) const {
    if (value.IsNull()) return;
    switch (type.kind) {
    case Kind::Id:
        // Some were objects once, with the number as their only member.
        if (value.Is<NodeMap>() && value.Members().Count() == 1) value = value.Members().begin()->value.Clone();
        return;
    case Kind::Optional:
    case Kind::Shared: return MendValue(type.element(), value);
    case Kind::Object:
        RemoveNulls(value);
        return EachMember(type, value, [&](const Member& member, Node& child) { MendValue(member.type(), child); });
    case Kind::List:
        if (!HasEntries(type)) return;
        value.Items().RemoveIf([&](const Node& item) { return IsOrphan(type.element(), item); });
        for (Node& item : value.Items()) MendValue(type.element(), item);
        return;
    case Kind::Map:
        return RemoveIf(value.Members(), [&](const String& key, const Node&) { return IsOrphan(type.key(), key); });
    default: return;
    }
}

} // namespace Kvd::Meta::Rules

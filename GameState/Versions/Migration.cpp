#include "Versions/Migration.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

const SavedType& WithoutOption(const SavedType& type) {
    return type.form == SavedType::Optional || type.form == SavedType::Single ? type.Element() : type;
}

// Where stores are towers no more.
String NameNow(const EnumNames& names, const String& name) {
    for (const auto& [number, known] : names)
        if (known == name) return name;
    if (name == "TowerStore") return "Store";
    throw ArgumentOutOfRangeException(name);
}

// Takes "towers", which is a member of the root, or "Task.startTime".
void RequireMember(const Schema& schema, const String& path) {
    const List<String> names = path.Split(".");
    const auto* record = names.Count() == 1 ? schema.records.Find("GameState") : schema.records.Find(names[0]);
    if (!record || !(*record)->members.Find(names.Last()))
        throw InvalidDataException("No " + path + " is saved. SchemaChanges.cpp has the names of records and members.");
}

} // namespace

Migration::Migration(Save& old, std::string_view version, std::string_view leftBehind, std::string_view renamed)
    : old(old), now(version) {
    for (const String& member : String(leftBehind).Split(" ", true)) {
        RequireMember(*now.schema, member);
        _leftBehind.Add(member);
    }
    for (const String& names : String(renamed).Split(" ", true)) {
        const List<String> parts = names.Split("=");
        RequireMember(*now.schema, parts[0]);
        _oldNames.Add(parts[0], parts[1]);
    }
    for (const Member& member : MembersOf(old.schema->Root(), now.schema->Root())) {
        if (!member.old) continue;
        Node& value = old[member.oldName];
        Set<const SavedRecord*> compared;
        now[member.name] = IsSame(*member.old, *member.now, compared) ? std::exchange(value, {})
                                                                      : Carry(value, *member.old, *member.now);
    }
    now["version"] = version;
}

void Migration::Carry(std::string_view oldMember, std::string_view member) {
    now[member] =
        Carry(old[oldMember], old.schema->Root().members.Get(oldMember), now.schema->Root().members.Get(member));
}

Node Migration::CarryRecord(const Node& value, std::string_view oldRecord, std::string_view record) {
    return value.IsNull() ? Node()
                          : Carry(value, *old.schema->records.Get(oldRecord), *now.schema->records.Get(record));
}

Node& Migration::AddRow(std::string_view table, const Node& value, std::string_view oldRecord) {
    Node& row = now.AddRow(table);
    if (!value.IsNull())
        row =
            Carry(value, *old.schema->records.Get(oldRecord), *now.schema->Root().members.Get(table).Element().record);
    return row;
}

bool Migration::Fits(const SavedType& oldType, const SavedType& nowType) const {
    const SavedType &a = WithoutOption(oldType), &b = WithoutOption(nowType);
    if (a.form != b.form) return false;
    switch (a.form) {
    case SavedType::Record:
        return std::ranges::any_of(b.record->members, [&](const auto& member) {
            const SavedType* own = a.record->members.Find(member.key);
            return own && Fits(*own, member.value);
        });
    case SavedType::Enum: return a.name == b.name;
    case SavedType::Map: return Fits(a.arguments[0], b.arguments[0]) && Fits(a.Element(), b.Element());
    case SavedType::List:
    case SavedType::Set:
    case SavedType::Table: return Fits(a.Element(), b.Element());
    default: return true;
    }
}

bool Migration::IsSame(const SavedType& a, const SavedType& b, Set<const SavedRecord*>& compared) const {
    if (a.form != b.form) return false;
    if (a.names) return std::ranges::equal(*a.names, *b.names, {}, &EnumNames::Entry::value, &EnumNames::Entry::value);
    if (a.record && compared.Add(a.record)) {
        if (a.record->members.Count() != b.record->members.Count()) return false;
        for (const auto& [name, type] : b.record->members) {
            const SavedType* own = a.record->members.Find(name);
            if (!own || !IsSame(*own, type, compared) || _leftBehind.Contains(b.name + "." + name)) return false;
        }
    }
    return std::ranges::equal(a.arguments, b.arguments,
        [&](const SavedType& own, const SavedType& other) { return IsSame(own, other, compared); });
}

const std::vector<Migration::Member>& Migration::MembersOf(const SavedRecord& oldRecord, const SavedRecord& nowRecord) {
    std::vector<Member>& members = _members[{&oldRecord, &nowRecord}];
    if (!members.empty()) return members;
    const String prefix = &nowRecord == &now.schema->Root() ? "" : nowRecord.name + ".";
    for (const auto& [name, type] : nowRecord.members) {
        const String* renamed = _oldNames.Find(prefix + name);
        const String& oldName = renamed ? *renamed : name;
        const SavedType* own = oldRecord.members.Find(oldName);
        const bool isCarried = own && Fits(*own, type) && !_leftBehind.Contains(prefix + name);
        members.push_back({name, oldName, isCarried ? own : nullptr, &type});
    }
    return members;
}

Node Migration::Carry(const Node& value, const SavedType& oldType, const SavedType& nowType) {
    if (value.IsNull()) return Zero(nowType);
    const SavedType &a = WithoutOption(oldType), &b = WithoutOption(nowType);
    switch (a.form) {
    case SavedType::Record: return Carry(value, *a.record, *b.record);
    case SavedType::Enum: return NameNow(*b.names, value.Text());
    case SavedType::List:
    case SavedType::Set: {
        NodeList items;
        items.Reserve(value.Items().Count());
        for (const Node& item : value.Items()) items.Add(Carry(item, a.Element(), b.Element()));
        return items;
    }
    case SavedType::Map: {
        NodeMap entries;
        entries.Reserve(value.Members().Count());
        for (const auto& [key, own] : value.Members()) {
            const SavedType& keyType = b.arguments[0];
            entries.Add(keyType.names ? NameNow(*keyType.names, key) : key, Carry(own, a.Element(), b.Element()));
        }
        return entries;
    }
    case SavedType::Table: {
        Node table = Zero(b);
        table["nextId"] = value["nextId"].Integer();
        Rows(table).Reserve(Rows(value).Count());
        for (const auto& [id, row] : Rows(value)) Rows(table).Add(id, Carry(row, a.Element(), b.Element()));
        return table;
    }
    default: return value.Clone();
    }
}

Node Migration::Carry(const Node& value, const SavedRecord& oldRecord, const SavedRecord& nowRecord) {
    NodeMap members;
    members.Reserve(nowRecord.members.Count());
    for (const Member& member : MembersOf(oldRecord, nowRecord))
        members.Add(
            member.name, member.old ? Carry(value[member.oldName], *member.old, *member.now) : Zero(*member.now));
    return members;
}

} // namespace Kvd::GameStateConversionSystem::Conversion

#include "Versions/Save.h"

#include "Text/Parse.h"
#include "Text/ToText.h"
#include "Types/Set.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

Node Read(const SavedType& type, const Node& written);

Node NewTable() {
    NodeMap table;
    table.Add("nextId", 0);
    table.Add("items", NodeMap());
    return table;
}

Node Read(const SavedRecord& record, const Node& written) {
    // Ids were objects with the number as their only member in some versions, and bare numbers in others.
    const bool isBare = record.members.Count() == 1 && !written.Is<NodeMap>();
    NodeMap members;
    members.Reserve(record.members.Count());
    for (const auto& [name, type] : record.members) {
        const Node* own = isBare ? &written : written.Members().Find(name);
        members.Add(name, own ? Read(type, *own) : Zero(type));
    }
    return members;
}

Node ReadItems(const SavedType& type, const Node& written) {
    NodeList items;
    Set<String> known;
    for (const Node& item : written.Items())
        if (!item.IsNull())
            if (Node own = Read(type.Element(), item); type.form != SavedType::Set || known.Add(own.ToJson()))
                items.Add(std::move(own));
    return items;
}

// A number without a name is an error only where the value is still used: nothing has the name that it gets.
String ReadEnum(const EnumNames& names, const Node& written) {
    const auto number = written.Is<String>() ? TryParse<int64_t>(written.Text()) : written.Integer();
    if (!number) return written.Text();
    const String* name = names.Find(*number);
    return name ? *name : "?" + ToText(*number);
}

Node ReadEntries(const SavedType& type, const Node& written) {
    const SavedType& keyType = type.arguments[0];
    NodeMap entries;
    entries.Reserve(written.Members().Count());
    for (const auto& [key, value] : written.Members()) {
        if (value.IsNull()) continue;
        entries.Set(keyType.names ? ReadEnum(*keyType.names, key) : key, Read(type.Element(), value));
    }
    return entries;
}

const Node* FindEither(const Node& object, std::string_view name, std::string_view formerName) {
    const Node* member = object.Members().Find(name);
    return member ? member : object.Members().Find(formerName);
}

Node ReadTable(const SavedType& type, const Node& written) {
    Node table = Zero(type);
    if (const Node* nextId = FindEither(written, "nextId", "creationIndex"); nextId && !nextId->IsNull())
        table["nextId"] = nextId->Integer();
    if (const Node* items = FindEither(written, "items", "states"); items && !items->IsNull())
        table["items"] = ReadEntries(type, *items);
    return table;
}

Node ReadSingle(const SavedType& type, const Node& written) {
    const Node* rows = written.Members().Find("states");
    if (!rows || rows->IsNull()) return {};
    for (const auto& [id, row] : rows->Members())
        if (!row.IsNull()) return Read(type.Element(), row);
    return {};
}

Node Read(const SavedType& type, const Node& written) {
    if (written.IsNull()) return Zero(type);
    switch (type.form) {
    case SavedType::Int32:
        if (written.Is<NodeMap>() && written.Members().Count() == 1) return written.Members().begin()->value.Integer();
        return written.Integer();
    case SavedType::Int64:
    case SavedType::Time: return written.Integer();
    case SavedType::Duration: return written.Is<int64_t>() ? written.Integer() : 0;
    case SavedType::Bool: return written.Bool();
    case SavedType::Text:
    case SavedType::Link: return written.Text();
    case SavedType::Float:
    case SavedType::Decimal: return written.Clone();
    case SavedType::Enum: return ReadEnum(*type.names, written);
    case SavedType::Record: return Read(*type.record, written);
    case SavedType::List:
    case SavedType::Set: return ReadItems(type, written);
    case SavedType::Map: return ReadEntries(type, written);
    case SavedType::Table: return ReadTable(type, written);
    case SavedType::Optional: return Read(type.Element(), written);
    case SavedType::Single: return ReadSingle(type, written);
    }
    return {};
}

} // namespace

Save::Save(std::string_view version) : schema(&Schema::Of(version)), root(Zero(schema->Root())) {}

Save::Save(std::string_view version, const Node& written)
    : schema(&Schema::Of(version)), root(Read(schema->Root(), written)) {}

Node& Save::GetOrAdd(std::string_view member) {
    Node& value = root[member];
    if (value.IsNull()) value = Zero(*schema->Root().members.Get(member).record);
    return value;
}

Node& Save::AddRow(std::string_view table) {
    NodeMap& rows = Rows(root[table]);
    int64_t id = root[table]["nextId"].Integer();
    while (rows.Contains(ToText(id))) id++;
    root[table]["nextId"] = id + 1;
    return rows.Add(ToText(id), Zero(*schema->Root().members.Get(table).Element().record));
}

Node& Save::GetOrAddRow(std::string_view table, std::string_view link, const String& id) {
    if (Node* row = FindRow(root[table], link, id)) return *row;
    Node& row = AddRow(table);
    row[link] = id;
    return row;
}

Node Zero(const SavedType& type) {
    switch (type.form) {
    case SavedType::Bool: return false;
    case SavedType::Text:
    case SavedType::Link:
    case SavedType::Optional:
    case SavedType::Single: return {};
    case SavedType::Enum: return ReadEnum(*type.names, 0);
    case SavedType::Record: return type.record->isValue ? Zero(*type.record) : Node();
    case SavedType::List:
    case SavedType::Set: return NodeList();
    case SavedType::Map: return NodeMap();
    case SavedType::Table: return NewTable();
    default: return 0;
    }
}

Node Zero(const SavedRecord& record) {
    NodeMap members;
    members.Reserve(record.members.Count());
    for (const auto& [name, type] : record.members) members.Add(name, Zero(type));
    return members;
}

Node* FindRow(Node& table, std::string_view link, std::string_view id) {
    for (auto& [key, row] : Rows(table))
        if (Links(row[link], id)) return &row;
    return nullptr;
}

void AddItems(NodeMap& numbers, const String& item, int64_t count) {
    Node& number = numbers.GetOrAdd(item);
    if (number.IsNull()) number = 0;
    Increase(number, count);
}

void MergeItems(NodeMap& numbers, bool (*isMerged)(std::string_view item), const String& id) {
    NodeMap merged;
    RemoveIf(numbers, [&](const String& item, const Node& count) {
        if (!isMerged(item)) return false;
        AddItems(merged, id, count.Integer());
        return true;
    });
    for (auto& [item, count] : merged) numbers.Add(item, std::move(count));
}

void RenameItem(NodeMap& numbers, std::string_view item, const String& id) {
    const Node* number = numbers.Find(item);
    if (!number) return;
    const int64_t count = number->Integer();
    numbers.Remove(item);
    AddItems(numbers, id, count);
}

} // namespace Kvd::GameStateConversionSystem::Conversion

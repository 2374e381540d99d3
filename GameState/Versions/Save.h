#pragma once
#include "Json/Node.h"
#include "Versions/Schema.h"

namespace Kvd::GameStateConversionSystem::Conversion {

using JSON::Node;
using JSON::NodeList;
using JSON::NodeMap;
using JSON::RemoveIf;

// A save of one version as a tree. Each record has all members that the version knows, so a misspelt name is an error.
// Only records, links, texts and optional values can be null; what was missing is 0 or empty. Ids are numbers,
// enumerations their names, times milliseconds. A table has its rows in "items", by their ids, and the "nextId".
class Save {
public:
    // Makes an empty save of this version.
    explicit Save(std::string_view version);
    // Makes a save from the document as it was written.
    Save(std::string_view version, const Node& written);

    Node& operator[](std::string_view member) { return root[member]; }
    const Node& operator[](std::string_view member) const { return root[member]; }

    // The record there; a new one when there was none.
    Node& GetOrAdd(std::string_view member);
    // Adds a row with nothing in it under the next free id.
    Node& AddRow(std::string_view table);
    // The row whose member is a link to this record; a new one when there was none.
    Node& GetOrAddRow(std::string_view table, std::string_view link, const String& id);

    const Schema* schema;
    Node root;
};

// What stands for nothing in a member of this type.
Node Zero(const SavedType& type);
Node Zero(const SavedRecord& record);

inline NodeMap& Rows(Node& table) { return table["items"].Members(); }
inline const NodeMap& Rows(const Node& table) { return table["items"].Members(); }

// The first row whose member is a link to this record; none when there is no such row.
Node* FindRow(Node& table, std::string_view link, std::string_view id);

// Adds to a number that is there, as far as its type reaches.
template<std::integral T = int64_t> void Increase(Node& number, int64_t by) {
    int64_t sum;
    if (__builtin_add_overflow(number.Integer(), by, &sum))
        sum = by < 0 ? std::numeric_limits<int64_t>::min() : std::numeric_limits<int64_t>::max();
    number = std::clamp<int64_t>(sum, std::numeric_limits<T>::min(), std::numeric_limits<T>::max());
}

// Adds to the number of an item, which may be new.
void AddItems(NodeMap& numbers, const String& item, int64_t count);

// Counts all items of which `isMerged` is true as one.
void MergeItems(NodeMap& numbers, bool (*isMerged)(std::string_view item), const String& id);

// Gives an item that is counted another id. When that is counted, too, the numbers are added.
void RenameItem(NodeMap& numbers, std::string_view item, const String& id);

// Whether the value is a link to this record.
inline bool Links(const Node& value, std::string_view id) { return !value.IsNull() && value.Text() == id; }

} // namespace Kvd::GameStateConversionSystem::Conversion

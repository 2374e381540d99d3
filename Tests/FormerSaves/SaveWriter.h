#pragma once
#include "Versions/FormerVersions.h"
#include "Versions/Save.h"
#include "Versions/Schema.h"

namespace Kvd::Test {

using namespace GameStateConversionSystem::Conversion;

// A save of a former version in which every member has a value: the first of an enumeration, or the last.
class SaveWriter {
public:
    // Gives the id of a record of the class.
    using Link = std::function<String(const String& className)>;

    SaveWriter(std::string_view version, bool isLast, Link link) : _isLast(isLast), _link(std::move(link)) {
        root = Write(Schema::Of(version).Root(), 0);
        root["version"] = version;
    }

    Node root;

private:
    Node Write(const SavedRecord& record, int depth) {
        NodeMap members;
        for (const auto& [name, type] : record.members) members.Add(name, Write(type, depth + 1));
        return members;
    }

    Node Write(const SavedType& type, int depth) {
        switch (type.form) {
        case SavedType::Bool: return _isLast;
        case SavedType::Text: return "\"text\"";
        case SavedType::Link: return _link(type.name);
        case SavedType::Enum: return NameOf(*type.names);
        case SavedType::Decimal: return "2.5";
        case SavedType::Record: return depth > 8 ? Node() : Write(*type.record, depth);
        case SavedType::Optional: return Write(type.Element(), depth);
        case SavedType::List:
        case SavedType::Set: {
            NodeList items;
            items.Add(Write(type.Element(), depth));
            return items;
        }
        case SavedType::Map: return WriteEntry(type.arguments[0], type.Element(), depth);
        case SavedType::Single:
        case SavedType::Table: {
            NodeMap table;
            table.Add("creationIndex", 1);
            table.Add("states", WriteEntry({SavedType::Int32}, type.Element(), depth));
            return table;
        }
        default: return 1;
        }
    }

    Node WriteEntry(const SavedType& key, const SavedType& value, int depth) {
        NodeMap entries;
        entries.Add(key.names                     ? NameOf(*key.names)
                    : key.form == SavedType::Link ? _link(key.name)
                                                  : "1",
            Write(value, depth));
        return entries;
    }

    String NameOf(const EnumNames& names) const {
        String name = names.begin()->value;
        if (_isLast)
            for (const auto& [number, own] : names) name = own;
        return name;
    }

    bool _isLast;
    Link _link;
};

} // namespace Kvd::Test

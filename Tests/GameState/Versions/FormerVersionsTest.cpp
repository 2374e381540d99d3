#include "Versions/FormerVersions.h"

#include "Reference/RecordClasses.h"
#include "Services/StateCodec.h"
#include "Versions/Save.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

using namespace GameStateConversionSystem::Conversion;

namespace {

// Static data with a record for each class that saves link to, and the name of the class as its id.
std::shared_ptr<IReference> WholeReference() {
    Reference::RecordMap records;
    for (const auto& linked : Reference::RecordClasses())
        for (const auto& own : Reference::RecordClasses()) {
            if (!own.type->CanCreate() || !own.type->Is(*linked.type)) continue;
            std::unique_ptr<EntityRef> record;
            TypeOf<std::unique_ptr<EntityRef>>().Make(&record, *own.type);
            record->id = EntityRefId(linked.type->name);
            records.Add(record->id, std::move(record));
            break;
        }
    return std::make_shared<IReference>(std::move(records), "");
}

// A save of the version in which every member has a value.
class SaveWriter {
public:
    SaveWriter(std::string_view version, bool isLast) : _isLast(isLast) {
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
        case SavedType::Link: return type.name;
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
        entries.Add(key.names ? NameOf(*key.names) : key.form == SavedType::Link ? key.name : "1", Write(value, depth));
        return entries;
    }

    String NameOf(const EnumNames& names) const {
        String name = names.begin()->value;
        if (_isLast)
            for (const auto& [number, own] : names) name = own;
        return name;
    }

    bool _isLast;
};

} // namespace

TEST(FormerVersions, BecomeTodaysState) {
    StateCodec codec(WholeReference());
    for (const char* version : {"0.7.0", "1.0.0", "1.0.1", "1.1.0", "1.2.0", "1.2.1", "2.0.0", "2.1.0", "2.2.0",
             "2.2.2", "2.3.0", "2.3.2", "2.3.3", "2.4.0"})
        for (const bool isLast : {false, true}) {
            SCOPED_TRACE(version);
            const std::shared_ptr<GameState> state = codec.Decode(SaveWriter(version, isLast).root.ToJson());
            EXPECT_EQ(state->version, GameState::Version);
            EXPECT_EQ(state->nickname, "\"text\"");
            EXPECT_EQ(state->heroStateTable.items.Count(), 1);
            EXPECT_EQ(state->storePendingRewardStateTable.items.Count(), 1);
            const std::string json = codec.Encode(*state);
            EXPECT_EQ(codec.Encode(*codec.Decode(json)), json);
        }
}

} // namespace Kvd::Test

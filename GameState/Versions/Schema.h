#pragma once
#include "Types/List.h"
#include "Types/Map.h"

namespace Kvd::GameStateConversionSystem::Conversion {

struct SavedRecord;
using EnumNames = Map<int64_t, String>; // by their numbers

// How the values of a member stand in a save.
struct SavedType {
    enum Form {
        Int32,
        Int64,
        Bool,
        Float,
        Decimal,
        Text,
        Link,
        Time,
        Duration,
        Enum,
        Record,
        List,
        Set,
        Map,
        Table,
        Optional, // the element, or null
        Single,   // the element as the only row of a table
    };

    Form form;
    String name = {};                    // as the version called it
    const SavedRecord* record = nullptr; // of a record
    const EnumNames* names = nullptr;    // of an enumeration
    std::vector<SavedType> arguments = {};

    // What a container has.
    const SavedType& Element() const { return arguments.back(); }
};

struct SavedRecord {
    String name;
    bool isValue; // never null
    Map<String, SavedType> members = {};
};

// What the game of one version saved.
struct Schema {
    Map<String, std::unique_ptr<SavedRecord>> records;
    Map<String, std::unique_ptr<EnumNames>> enums;

    const SavedRecord& Root() const { return *records.Get("GameState"); }

    // An error when there was no such version.
    static const Schema& Of(std::string_view version);
};

// What each version changed, oldest first.
extern const std::string_view SchemaChanges;

} // namespace Kvd::GameStateConversionSystem::Conversion

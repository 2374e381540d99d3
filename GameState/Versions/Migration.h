#pragma once
#include "Types/Set.h"
#include "Versions/Save.h"

namespace Kvd::GameStateConversionSystem::Conversion {

// Turns a save into one of the next version. What both have is carried over at once: members of the same name whose
// values are saved in the same way, whatever their types are called.
class Migration {
public:
    // The members in the first list stay behind: "towers", "Task.startTime". Those in the second one had another name:
    // "tower=towers", "Task.start=startTime". What has not changed at all is taken from the old save, which has null
    // there afterwards.
    Migration(Save& old, std::string_view version, std::string_view leftBehind, std::string_view renamed = {});

    // What a member of the old save becomes in one that has another name now.
    void Carry(std::string_view oldMember, std::string_view member);
    // What a record of the old version becomes as one of the new version.
    Node CarryRecord(const Node& value, std::string_view oldRecord, std::string_view record);
    // Adds a row that has what the old version's record has.
    Node& AddRow(std::string_view table, const Node& value, std::string_view oldRecord);

    const Save& old;
    Save now;

private:
    struct Member {
        String name, oldName;
        const SavedType *old, *now; // old is null when the old version lacks it
    };

    bool Fits(const SavedType& old, const SavedType& now) const;
    // Whether nothing in it has changed, apart from what was compared before.
    bool IsSame(const SavedType& old, const SavedType& now, Set<const SavedRecord*>& compared) const;
    const std::vector<Member>& MembersOf(const SavedRecord& old, const SavedRecord& now);
    Node Carry(const Node& value, const SavedType& old, const SavedType& now);
    Node Carry(const Node& value, const SavedRecord& old, const SavedRecord& now);

    Set<String> _leftBehind;
    Map<String, String> _oldNames;
    std::map<std::pair<const SavedRecord*, const SavedRecord*>, std::vector<Member>> _members;
};

} // namespace Kvd::GameStateConversionSystem::Conversion

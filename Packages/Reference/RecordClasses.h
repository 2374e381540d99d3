#pragma once
#include "Reference/EntityRef.h"
#include "Types/Registered.h"

namespace Kvd::Reference {

// How the records of a class are stored: their members one after the other, the id first, then by name.
struct RecordClass {
    const Type* type;
    std::vector<const Member*> members;
    int64_t leastSize = 0; // in bytes that a record of this class takes with all its lists and maps empty
};

// All classes by name. Stored records name their class by its place here, so a new class or member needs a new version
// of the format.
const std::vector<RecordClass>& RecordClasses();

// A member that was renamed: it is stored at the place of its former name.
struct RenamedMember : Registered<RenamedMember> {
    RenamedMember(std::string_view name, std::string_view formerName)
        : Registered(String(name)), formerName(formerName) {}

    std::string_view formerName;
};

} // namespace Kvd::Reference

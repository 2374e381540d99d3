#include "Reference/RecordClasses.h"

namespace Kvd::Reference {

namespace {

std::string_view StoredName(const Member* member) {
    if (member->name == "id") return "";
    if (const RenamedMember* renamed = RenamedMember::Find(member->name)) return renamed->formerName;
    return member->name;
}

int64_t LeastSize(const Type& type) {
    switch (type.kind) {
    case Kind::Bool:
    case Kind::Integer:
    case Kind::Floating:
    case Kind::Enum: return type.size;
    case Kind::Decimal: return 16;
    case Kind::DateTime:
    case Kind::TimeSpan: return 12;
    default: return 4;
    }
}

RecordClass MakeClass(const Type* type) {
    RecordClass made{type};
    for (const Member& member : type->members) {
        if (!member.CanBeSet()) continue;
        made.members.push_back(&member);
        made.leastSize += LeastSize(member.type());
    }
    std::sort(made.members.begin(), made.members.end(),
        [](const Member* a, const Member* b) { return StoredName(a) < StoredName(b); });
    return made;
}

} // namespace

const std::vector<RecordClass>& RecordClasses() {
    static const std::vector<RecordClass> classes = [] {
        std::vector<RecordClass> found;
        for (const Type* type : AllTypes())
            if (type->Is(TypeOf<EntityRef>())) found.push_back(MakeClass(type));
        std::sort(found.begin(), found.end(),
            [](const RecordClass& a, const RecordClass& b) { return a.type->name.View() < b.type->name.View(); });
        return found;
    }();
    return classes;
}

} // namespace Kvd::Reference

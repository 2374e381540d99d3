#include "Reference/EntityRef.h"

#include "Types/Describe.h"

namespace Kvd::Reference {

String ToText(const EntityRef& record) { return record.id.id + "(" + TypeOf(record).fullName + ")"; }

DESCRIBE(EntityRef, FIELDS(id))

} // namespace Kvd::Reference

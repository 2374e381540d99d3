#include "Records/Sorters.h"

#include "Types/Describe.h"

namespace Portable::Reference {

DESCRIBE(EntitySorterRef, BASE(EntityRef) FIELDS(isDescending, nextSorter))
DESCRIBE(EntitySorterByAlphabetRef, BASE(EntitySorterRef))
DESCRIBE(EntitySorterByOrderRef, BASE(EntitySorterRef))
DESCRIBE(EntitySorterByPinnedRef, BASE(EntitySorterRef))
DESCRIBE(EntitySorterByQuestStateRef, BASE(EntitySorterRef))
DESCRIBE(EntitySorterByRefIdRef, BASE(EntitySorterRef) FIELDS(refIdsOrder))
DESCRIBE(EntitySorterByTypeRef, BASE(EntitySorterRef) FIELDS(typesOrder))

} // namespace Portable::Reference

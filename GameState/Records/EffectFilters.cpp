/*
 * Lists the values and fields of the target filters, each with its base and only the fields it
 * adds. The group filter refers to subfilters by their common base, so groups can nest.
 */
#include "Records/EffectFilters.h"

#include "Types/Describe.h"

namespace Portable::Reference {

// And is 0, so a group whose operation is not set holds And.
DESCRIBE(GroupOperation, VALUES(And, Or))

DESCRIBE(BaseSearchFilter, BASE(EntityRef) FIELDS(invert, isEnabledIfNoMoreTargets))
DESCRIBE(ContainsEffectMechanicSearchFilter, BASE(BaseSearchFilter) FIELDS(effectMechanic))
DESCRIBE(ContainsEffectSearchFilter, BASE(BaseSearchFilter) FIELDS(effectRef))
DESCRIBE(ContainsEffectTagSearchFilter, BASE(BaseSearchFilter) FIELDS(tag))
DESCRIBE(ContainsUnitBehaviourSearchFilter, BASE(BaseSearchFilter) FIELDS(behaviourFlag))
DESCRIBE(ContainsUnitTagsSearchFilter, BASE(BaseSearchFilter) FIELDS(tags))
DESCRIBE(ContainsUnitsSearchFilter, BASE(BaseSearchFilter) FIELDS(unitIds))
DESCRIBE(SearchFilterGroupSearchFilter, BASE(BaseSearchFilter) FIELDS(operation, subFilterRefs))
DESCRIBE(UnitLifetimeSearchFilter, BASE(BaseSearchFilter) FIELDS(lifetime, moreThan))

} // namespace Portable::Reference

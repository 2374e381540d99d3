#pragma once
#include "Records/Forward.h"

namespace Portable::Reference {

struct EntitySorterRef : EntityRef {
    bool isDescending = false;
    Ref<EntitySorterRef> nextSorter;
};

struct EntitySorterByAlphabetRef : EntitySorterRef {};

struct EntitySorterByOrderRef : EntitySorterRef {};

struct EntitySorterByPinnedRef : EntitySorterRef {};

struct EntitySorterByQuestStateRef : EntitySorterRef {};

struct EntitySorterByRefIdRef : EntitySorterRef {
    List<String> refIdsOrder;
};

struct EntitySorterByTypeRef : EntitySorterRef {
    List<String> typesOrder;
};

} // namespace Portable::Reference

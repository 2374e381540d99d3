#pragma once
#include "Records/Forward/Game.h"

namespace Portable::Reference {

struct EntitySorterRef : EntityRef {
    bool isDescending = false;
    Ref<EntitySorterRef> nextSorter; // for records that are equal here; none sorts them by id
};

// Sorts by id, which leaves nothing to a next sorter. Not used by the game.
struct EntitySorterByAlphabetRef : EntitySorterRef {};

// Sorts by the number that records carry; those without one come last.
struct EntitySorterByOrderRef : EntitySorterRef {};

// Pinned records first.
struct EntitySorterByPinnedRef : EntitySorterRef {};

// Not used by the game.
struct EntitySorterByQuestStateRef : EntitySorterRef {};

struct EntitySorterByRefIdRef : EntitySorterRef {
    List<String> refIdsOrder; // others come last
};

struct EntitySorterByTypeRef : EntitySorterRef {
    List<String> typesOrder; // names of record classes; others come last
};

} // namespace Portable::Reference

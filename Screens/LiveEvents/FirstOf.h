#pragma once
#include "Types/List.h"

// Returns the first id of a list, or none. Where several seasons or events run at once, screens show the first.
template<class Id> std::optional<Id> FirstOf(const List<Id>& ids) {
    return ids.IsEmpty() ? std::nullopt : std::optional(ids[0]);
}

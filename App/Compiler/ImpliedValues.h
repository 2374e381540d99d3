#pragma once
#include "Reference/Blob.h"

namespace Kvd::Reference {

// Fills members that are not written because they follow from others:
// - the power of a weapon, from the damage of all its pellets
// - the lists of items and weights of a drop, from its map of both
// - the groups of a category of weapons and the products of a page of the store, which name it themselves
void FillImpliedValues(const RecordMap& records);

} // namespace Kvd::Reference

#pragma once
#include "Reference/Blob.h"

namespace Kvd::Test {

// Records of every class by turns, all members filled with something and linked to each other; the same for the same
// seed.
std::vector<std::unique_ptr<EntityRef>> RandomRecords(int32_t count, uint32_t seed);

// The same as a blob.
Bytes RandomBlob(int32_t count, uint32_t seed);

} // namespace Kvd::Test

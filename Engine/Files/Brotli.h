#pragma once
#include "Types/Bytes.h"

namespace Engine {

Bytes CompressBrotli(std::string_view bytes);

// Throws when the data is truncated, has trailing bytes or exceeds the limit. A stream that ends after a flush, without
// its last block, is accepted.
Bytes DecompressBrotli(std::string_view bytes, size_t limit);

} // namespace Engine

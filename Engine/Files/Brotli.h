#pragma once
#include "Types/Bytes.h"

namespace Engine {

Bytes CompressBrotli(std::string_view bytes);

// The data must be whole, have nothing after it, and not give more bytes than the limit. It may also end where its
// writer has flushed, without the last block.
Bytes DecompressBrotli(std::string_view bytes, size_t limit);

} // namespace Engine

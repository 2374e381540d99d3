#pragma once
#include "Types/Bytes.h"

namespace Engine {

// Returns cryptographically secure random bytes.
Bytes RandomBytes(size_t count);

// AES-256 in CBC mode with PKCS#7 padding, under a key of 32 bytes. The 16 bytes of a new initialisation vector stand
// before the text.
Bytes Encrypt(std::string_view bytes, std::string_view key);

// Throws an InvalidDataException for damaged data or a wrong key. The format has no checksum, so a few such cases
// return garbage.
Bytes Decrypt(std::string_view bytes, std::string_view key);

} // namespace Engine

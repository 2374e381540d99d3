#pragma once
#include "Types/Bytes.h"

namespace Engine {

// From the system's source for secrets.
Bytes RandomBytes(size_t count);

// AES-256 in CBC mode with PKCS#7 padding, under a key of 32 bytes. The 16 bytes of a new initialisation vector stand
// before the text.
Bytes Encrypt(std::string_view bytes, std::string_view key);

// An InvalidDataException when the data is damaged or was encrypted with another key; a few such cases pass and give
// nonsense, as the method has no checksum.
Bytes Decrypt(std::string_view bytes, std::string_view key);

} // namespace Engine

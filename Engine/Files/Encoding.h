#pragma once
#include "Types/Bytes.h"
#include "Types/String.h"

// Base64 and hexadecimal encoding. Decoding accepts only what encoding produces, and otherwise throws a
// FormatException.
namespace Engine {

// Encodes with padding and without line breaks.
String ToBase64(std::string_view bytes);
Bytes FromBase64(std::string_view text);

// Lower case.
String ToHex(std::string_view bytes);
Bytes FromHex(std::string_view text);

} // namespace Engine

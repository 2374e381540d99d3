#pragma once
#include "Types/Bytes.h"
#include "Types/String.h"

// Bytes as plain text. Reading takes exactly what writing gives; all else is a FormatException.
namespace Engine {

// With padding and without line breaks.
String ToBase64(std::string_view bytes);
Bytes FromBase64(std::string_view text);

// Lower case.
String ToHex(std::string_view bytes);
Bytes FromHex(std::string_view text);

} // namespace Engine

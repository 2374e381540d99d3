#pragma once

namespace Engine {

// Bytes that need not be text. Who only reads them takes a std::string_view, which text and bytes both are. Bytes from
// outside become a text by String::FromUtf8.
using Bytes = std::string;

} // namespace Engine

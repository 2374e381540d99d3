#pragma once

namespace Engine {

// Bytes that need not be text. Who only reads them takes a std::string_view, which text and bytes both are.
using Bytes = std::string;

} // namespace Engine

#pragma once

namespace Engine {

// Binary data. Functions that only read it take a std::string_view.
using Bytes = std::string;

} // namespace Engine

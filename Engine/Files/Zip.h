#pragma once
#include "Types/Bytes.h"
#include "Types/Map.h"

// ZIP archives in memory: files by name, with a slash after each folder.
namespace Engine {

// The same files give the same bytes, whenever and wherever they are written.
Bytes WriteZip(const Map<String, Bytes>& files);

// Throws when all files together exceed the limit, or when a name could escape its folder.
Map<String, Bytes> ReadZip(std::string_view archive, size_t limit);

} // namespace Engine

#pragma once
#include "Types/Bytes.h"
#include "Types/Map.h"

// ZIP archives in memory: files by name, with a slash after each folder.
namespace Engine {

Bytes WriteZip(const Map<String, Bytes>& files);

// All files together may not have more bytes than the limit. No name leads out of a folder that it is joined to.
Map<String, Bytes> ReadZip(std::string_view archive, size_t limit);

} // namespace Engine

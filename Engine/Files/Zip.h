#pragma once
#include "Files/ByteSource.h"
#include "Types/Map.h"

// ZIP archives: files by name.
namespace Engine {

// Writes an archive. The same files give the same bytes, whenever and wherever they are written.
Bytes WriteZip(const Map<String, Bytes>& files);

// Throws when all files together exceed the limit, or when a name could escape its folder.
Map<String, Bytes> ReadZip(std::string_view archive, size_t limit);

// Reads an archive on the disk, for files that are too large for the memory. Throws as ReadZip does.
void ReadZipFile(
    const String& path, size_t limit, const std::function<void(const String& name, ByteSource& file)>& take);

} // namespace Engine

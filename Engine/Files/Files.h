#pragma once
#include "Types/Bytes.h"
#include "Types/DateTime.h"
#include "Types/List.h"

// File operations. A failure throws an IOException that names the path and the reason.
namespace Engine::Files {

// Throws for a name that could escape its folder: only a file name, or relative folders and a file name, pass.
void CheckName(std::string_view name);

// Returns the path of a name in a folder, after CheckName.
String PathBelow(const String& folder, std::string_view name);

// The folder that a path lies in.
String FolderOf(const String& path);

// Returns the whole file; throws when it is larger than the limit.
Bytes Read(const String& path, size_t limit = size_t{1} << 30);

// Replaces the file atomically; on failure the old one is kept.
void Write(const String& path, std::string_view bytes);

bool Exists(const String& path);
int64_t Size(const String& path);
// Returns the modification time, in UTC.
DateTime Time(const String& path);

// Returns the sorted paths of all files below a folder, recursively; none for a missing folder.
List<String> Below(const String& folder);

// Creates the folder and missing parents. New folders are private to the user.
void CreateFolder(const String& path);

// Renames a file, replacing the destination.
void Move(const String& from, const String& to);
// Creates a hard link, replacing the destination.
void Link(const String& from, const String& to);

// Renames an unreadable file so that nothing overwrites it, and returns the new path.
String KeepAside(const String& path);

// Deletes a file, or a folder recursively. A missing one is no error.
void Remove(const String& path);

} // namespace Engine::Files

#pragma once
#include "Types/Bytes.h"
#include "Types/DateTime.h"
#include "Types/List.h"

// Files and folders by path. What fails is an IOException that names the path and the reason.
namespace Engine::Files {

// Refuses a name from data that could lead out of a folder: it must be a file name, or folders and a file name.
void CheckName(std::string_view name);

// The path of a checked name.
String PathBelow(const String& folder, std::string_view name);

// The folder that a path lies in.
String FolderOf(const String& path);

// The whole file; one that is larger than the limit is an error.
Bytes Read(const String& path, size_t limit = size_t{1} << 30);

// Replaces the whole file; when that fails, the old one stays as it was.
void Write(const String& path, std::string_view bytes);

bool Exists(const String& path);
int64_t Size(const String& path);
// When it was last written, in UTC.
DateTime Time(const String& path);

// The paths of all files in a folder and the folders below it, in order; a folder that isn't there has none.
List<String> Below(const String& folder);

// With all the folders on the way. They are private to the user.
void CreateFolder(const String& path);

// Replaces a file that is there.
void Move(const String& from, const String& to);
// The same, but the file stays under its old name, too. What later replaces one of them leaves the other as it is.
void Link(const String& from, const String& to);

// Gives a file that can't be read another name, so that nothing replaces it, and returns that.
String KeepAside(const String& path);

// A file, or a folder with all that is in it. It need not be there.
void Remove(const String& path);

} // namespace Engine::Files

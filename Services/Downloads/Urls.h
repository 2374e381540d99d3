#pragma once
#include "Types/String.h"

namespace Kvd::DownloadableFiles {

// Joins a base address and a file name with exactly one slash.
String JoinUrl(const String& baseUrl, const String& fileName);

// Returns the last segment of the address's path. Throws InvalidDataException unless that is a plain file name.
String FileNameOf(const String& url);

// Throws InvalidDataException unless the name, which comes from a download, names a file directly inside a folder.
void CheckPlainFileName(const String& name);

} // namespace Kvd::DownloadableFiles

#pragma once
#include "Types/String.h"

namespace Engine {

// Returns the path of a content file: in the last mounted folder that has it, or else in the content folder. Throws
// when the name could lead out of the folder. Thread-safe.
String ContentFile(std::string_view name);

// Makes the files of a folder part of the content until it is unmounted.
void MountContent(const String& folder);
void UnmountContent(const String& folder);

} // namespace Engine

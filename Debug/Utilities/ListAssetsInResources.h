#pragma once
#include "Types/String.h"

namespace Roomfall::ListAssetsInResources {

// Writes the files below a folder of the content, each with its root's components or else its kind, to
// assets_in_resources.txt in the data folder. Returns the path of that file.
String ProcessResourcesPath(const String& path);

} // namespace Roomfall::ListAssetsInResources

#pragma once
#include "Render/Picture.h"

namespace Engine {

// Files that hold a picture as it is in memory, for content that must load without being decoded.
void SaveRawPicture(const Picture& picture, const String& path);
Picture LoadRawPicture(const String& path);

} // namespace Engine

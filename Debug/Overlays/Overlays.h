#pragma once
#include "Overlays/BuildTagModel.h"

namespace Roomfall {

// Puts the overlays over all scenes: the build tags, and if they are wanted the frame rate and the log.
void AddOverlays(std::shared_ptr<const Kvd::BuildTag::BuildTagModel> buildTags, bool withMonitors);

} // namespace Roomfall

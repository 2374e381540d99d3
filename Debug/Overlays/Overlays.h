#pragma once
#include "Overlays/BuildTagModel.h"

namespace Roomfall {

// Puts the overlays over all scenes: the build tags, and if they are wanted the frame rate and the log.
void AddOverlays(std::shared_ptr<const Kvd::BuildTag::BuildTagModel> buildTags, bool withMonitors);
// Shows or hides the frame rate and the log. Does nothing without overlays.
void ShowMonitors(bool isShown);

} // namespace Roomfall

#pragma once
#include "Animation/AnimationClip.h"

namespace Engine {

// Fills a clip from a "clip" block of the model files; the asset "Clips/Punch" is the block "clip Punch". Its tracks
// find bones by name at any depth. docs/models.md describes the text. Throws a FormatException with file and line.
void ReadPoseClip(const String& name, AnimationClip& clip);

} // namespace Engine

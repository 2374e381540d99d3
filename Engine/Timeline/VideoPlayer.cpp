#include "Timeline/VideoPlayer.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(VideoClip, FIELDS(path, length, audioTrackCount))
DESCRIBE(VideoPlayer, BASE(Component))

} // namespace Engine

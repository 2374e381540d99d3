#include "Streams/DescribeStreams.h"

namespace Engine {

DESCRIBE(Source)

} // namespace Engine

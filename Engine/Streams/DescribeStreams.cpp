#include "Streams/DescribeStreams.h"

namespace Engine {

DESCRIBE(AnyReactiveProperty)

} // namespace Engine

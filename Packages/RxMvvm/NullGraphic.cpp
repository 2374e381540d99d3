#include "RxMvvm/NullGraphic.h"

#include "Types/Describe.h"

namespace Jub::RxMvvm {

DESCRIBE(NullGraphic, BASE(Graphic))

} // namespace Jub::RxMvvm

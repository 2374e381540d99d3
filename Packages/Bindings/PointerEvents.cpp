#include "Bindings/PointerEvents.h"

#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(PointerEvents, BASE(Component) FIELDS(pressed, released, left))
DESCRIBE(DragEvents, BASE(Component) FIELDS(dragged))

} // namespace Kvd::Mvvm

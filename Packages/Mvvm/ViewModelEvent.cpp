#include "Mvvm/ViewModelEvent.h"

#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(ViewModelEvent)

} // namespace Kvd::Mvvm

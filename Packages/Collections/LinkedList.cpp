#include "Collections/LinkedList.h"

#include "Types/Exception.h"

namespace OrderedCollections::Internal {

void ThrowListChanged() { throw InvalidOperationException("EnumFailedVersion"); }
void ThrowListEmpty() { throw InvalidOperationException("LinkedListEmpty"); }

} // namespace OrderedCollections::Internal

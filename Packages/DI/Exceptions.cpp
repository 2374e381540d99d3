#include "DI/Exceptions.h"

namespace Jub::DI {

BaseResolutionException::BaseResolutionException(String cause, String scopeTrace, std::exception_ptr inner)
    : Exception(cause + "\nResolution stack was:\n" + scopeTrace + "\n", std::move(inner)), cause(std::move(cause)),
      scopeTrace(std::move(scopeTrace)) {}

ObjectDisposeException::ObjectDisposeException(const String& type, std::exception_ptr inner)
    : Exception("Dispose() excepted\nObject type: " + type + "\n Object.ToString: " + type + "\n Exception " +
                    ErrorText(inner) + "\n",
          inner) {}

} // namespace Jub::DI

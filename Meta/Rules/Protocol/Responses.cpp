#include "Rules/Protocol/Responses.h"

namespace Kvd::ServerProtocol {

// There are no objects of this type alone.
const Type& DescribeType(Tag<BaseResponseWithGameState>) {
    using Self = BaseResponseWithGameState;
    static const Type& type = TypeBuilder(
        FullName<Self>(), "BaseResponseWithGameState", {.kind = Kind::Object, .size = sizeof(Self)}) FIELDS(gameState)
                                  .Done();
    return type;
}

DESCRIBE(DefaultCustomMessageResponsePayload, BASE(BaseResponseWithGameState))

} // namespace Kvd::ServerProtocol

#include "Current/StateTable.h"

namespace Kvd::Metagame {

const Type* RowTypeOf(const Type& type) {
    return type.name == "StateTable" ? &type.FindMember("items")->type().element().element() : nullptr;
}

} // namespace Kvd::Metagame

#include "Server/ServerNotifications/ServerOperationRules.h"

#include "Records/Store.h"

namespace Kvd::ServerOperations {

DESCRIBE(IServerOperation)
DESCRIBE(GiveInventoryRewardOperation, BASE(IServerOperation) FIELDS(reward, ecoSource))
DESCRIBE(GiveStoreProductOperation, BASE(IServerOperation) FIELDS(productRef))
DESCRIBE(ServerOperationNotification, BASE(IServerNotification) FIELDS(operation))

void Rules::ServerOperationRules::ApplyOperation(const IServerOperation* operation) const {
    const auto* apply = operation ? _appliers.Find(TypeOf(*operation)) : nullptr;
    if (!apply) throw InvalidOperationException("Unsupported server operation type");
    (*apply)(*operation);
}

} // namespace Kvd::ServerOperations

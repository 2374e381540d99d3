#pragma once
#include "Records/InventoryRewards.h"
#include "Rules/ByClass.h"
#include "Rules/Protocol/ServerNotification.h"

namespace Kvd::ServerOperations {

// A change of the player's state that the server has decided. Its JSON names the class.
struct IServerOperation {
    virtual ~IServerOperation() = default;
};
DESCRIBED(IServerOperation)

struct GiveInventoryRewardOperation final : IServerOperation {
    InventoryRewards reward;
    EcoSource ecoSource{};
};
DESCRIBED(GiveInventoryRewardOperation)

struct GiveStoreProductOperation final : IServerOperation {
    Ref<StoreProductRef> productRef;
};
DESCRIBED(GiveStoreProductOperation)

struct ServerOperationNotification : IServerNotification {
    std::shared_ptr<IServerOperation> operation;
};
DESCRIBED(ServerOperationNotification)

namespace Rules {

// Applies operations. The rules of the features register how, in their constructors:
//
//     rules.Get<ServerOperationRules>().Add<GiveStoreProductOperation>([this](const auto& operation) { ... });
class ServerOperationRules {
public:
    explicit ServerOperationRules(PlayRules&) {}

    template<class T, class F> void Add(F apply) {
        _appliers.Add(TypeOf<T>(),
            [apply = std::move(apply)](const IServerOperation& operation) { apply(static_cast<const T&>(operation)); });
    }
    void ApplyOperation(const IServerOperation* operation) const;

private:
    Meta::ByClass<std::function<void(const IServerOperation&)>> _appliers;
};

} // namespace Rules

} // namespace Kvd::ServerOperations

using Kvd::ServerOperations::IServerOperation;
using Kvd::ServerOperations::Rules::ServerOperationRules;

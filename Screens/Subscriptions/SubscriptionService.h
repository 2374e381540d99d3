#pragma once
#include "Rules/MetaServices.h"
#include "Screens/Store/HomePopupTimer.h"
#include "Shell/Navigation/Invitations.h"
#include "Subscriptions/SubscriptionServerProtocol.h"

namespace Kvd::Features::Subscriptions::Model {

// Applies the purchases and renewals that the server has confirmed, shows the benefits of a subscription that has just
// begun, and opens its offer on the Home page when the rules allow it.
class SubscriptionService final : public IInitializeMetaService,
                                  public IExecuteMetaService,
                                  public ITearDownMetaService {
public:
    SubscriptionService(std::shared_ptr<ISubscriptionModel> model,
        std::shared_ptr<Kvd::Store::Model::HomePopupTimer> timer, std::shared_ptr<Invitations> invitations,
        std::shared_ptr<MetaNavigator> navigator, OwnScope scope)
        : _model(std::move(model)), _timer(std::move(timer)), _invitations(std::move(invitations)),
          _navigator(std::move(navigator)), _scope(scope) {}

    void Initialize() override;
    void Execute() override;
    void TearDown() override;

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    void EndBuyTransaction(const Iap::ClaimedSubscriptionTransaction& transaction);
    Async<> ShowPopup(SubscriptionId id);

    const std::shared_ptr<ISubscriptionModel> _model;
    const std::shared_ptr<Kvd::Store::Model::HomePopupTimer> _timer;
    const std::shared_ptr<Invitations> _invitations;
    const std::shared_ptr<MetaNavigator> _navigator;
    const OwnScope _scope;
    std::optional<SubscriptionId> _benefitRewardSubscriptionId;
    Disposable _transactions;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Features::Subscriptions::Model

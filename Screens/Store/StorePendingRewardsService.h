#pragma once
#include "Adverts/AdShowModel.h"
#include "Rules/MetaServices.h"
#include "Screens/Store/StoreRewardsProcessor.h"
#include "Shell/Common/MetaNavigator.h"
#include "Store/StorePendingRewardsModel.h"

namespace Kvd::Store::Model {

// Gives and shows the rewards that are paid for, one after the other, whenever the player can see a window: over
// whatever is open in the lobby, or in a paused match.
class StorePendingRewardsService final : public IInitializeMetaService,
                                         public IExecuteMetaService,
                                         public ITearDownMetaService {
public:
    StorePendingRewardsService(std::shared_ptr<StorePendingRewardsModel> pending,
        std::shared_ptr<MetaNavigator> navigator, std::shared_ptr<Ibo::UI::Root::IRootViewModel> root,
        std::shared_ptr<IAdShowModel> ads, OwnScope scope)
        : _pending(std::move(pending)), _navigator(std::move(navigator)), _root(std::move(root)), _ads(std::move(ads)),
          _scope(scope) {}

    // Starts the purchase service, and settles the adverts that the last session left open.
    void Initialize() override;
    void Execute() override;
    void TearDown() override { _tasks.End(); }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    bool CanShowRewards() const;
    Async<> HandOutAll();
    Async<> HandOut(StorePendingRewardId id);
    void LogReceived(const StorePendingRewardAnalyticsData& data, Ref<StoreProductRef> product,
        const InventoryGiveReport& report) const;

    const std::shared_ptr<StorePendingRewardsModel> _pending;
    const std::shared_ptr<MetaNavigator> _navigator;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<IAdShowModel> _ads;
    const OwnScope _scope;
    bool _isBusy = false;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Store::Model

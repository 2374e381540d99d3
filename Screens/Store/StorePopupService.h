#pragma once
#include "OfferwallClient/OfferwallModel.h"
#include "Rules/MetaServices.h"
#include "Screens/Store/HomePopupTimer.h"
#include "Screens/Store/StoreViewModelProvider.h"
#include "Shell/Navigation/Invitations.h"
#include "Store/StorePopupModel.h"

namespace Kvd::Store::Model {

// Opens the popup of an offered product while the player is idle on the Home page, within the limits of the popup
// rules.
class StorePopupService final : public IExecuteMetaService {
public:
    StorePopupService(std::shared_ptr<StorePopupModel> popups, std::shared_ptr<HomePopupTimer> timer,
        std::shared_ptr<Invitations> invitations, std::shared_ptr<IIapModel> iap,
        std::shared_ptr<IOfferwallModel> offerwall, View::StoreFactory store,
        std::shared_ptr<StoreViewModelProvider> windows)
        : _popups(std::move(popups)), _timer(std::move(timer)), _invitations(std::move(invitations)),
          _iap(std::move(iap)), _offerwall(std::move(offerwall)), _store(std::move(store)),
          _windows(std::move(windows)) {}

    void Execute() override;

private:
    std::optional<StoreProductId> ChooseProduct() const;
    bool CanAdvertise(StoreProductId productId) const;
    Async<> Show(StoreProductId productId) const;

    const std::shared_ptr<StorePopupModel> _popups;
    const std::shared_ptr<HomePopupTimer> _timer;
    const std::shared_ptr<Invitations> _invitations;
    const std::shared_ptr<IIapModel> _iap;
    const std::shared_ptr<IOfferwallModel> _offerwall;
    const View::StoreFactory _store;
    const std::shared_ptr<StoreViewModelProvider> _windows;
};

} // namespace Kvd::Store::Model

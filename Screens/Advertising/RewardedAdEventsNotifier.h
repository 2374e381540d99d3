/*
 * Locks the screen while a purchase paid for with an advert is under way, and opens a window if
 * the advert was not watched to its end. The lock lives in _locker: a start takes it, and an end,
 * an incomplete show or Dispose gives it back.
 */
#pragma once
#include "Adverts/StoreAdPricePlugin.h"
#include "Records/GameConfig.h"
#include "Shell/Blockers/MetaScreenLocker.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"

namespace Kvd::Advertising {

class RewardedAdEventsNotifier final : public IRewardedAdEventsNotifier, public IDisposable {
public:
    RewardedAdEventsNotifier(std::shared_ptr<ShowGenericWindow> showWindow,
        std::shared_ptr<MetaScreenLockerProvider> lockers, Ref<GameConfigRef> config)
        : _showWindow(std::move(showWindow)), _lockers(std::move(lockers)), _config(*config->advertisingFeatureConfig) {
    }
    void Dispose() override { NotifyPurchaseForAdEnded(); }

    void NotifyPurchaseForAdStarted() override {
        // A repeated start keeps the lock already held, so one end is enough to release it.
        if (!_locker) _locker = _lockers->ShowMetaScreenLocker(true, true);
    }
    // Does nothing when no lock is held, so it may be called twice or without a start.
    void NotifyPurchaseForAdEnded() override { _locker.reset(); }
    void NotifyIncompleteAdShow() override {
        NotifyPurchaseForAdEnded();
        // Above any offer or dialog of a match from which the advert was started; the store stays visible below.
        (*_showWindow)(_config.incompleteAdWindowRef, Ibo::UI::DialogsStack::screenLocker, {}, {}).Detach();
    }

private:
    const std::shared_ptr<ShowGenericWindow> _showWindow;
    const std::shared_ptr<MetaScreenLockerProvider> _lockers;
    // A reference into the game config, which must outlive this object.
    const AdvertisingFeatureConfigRef& _config;
    std::optional<Disposable> _locker;
};

} // namespace Kvd::Advertising

/*
 * Holds the state that lets Execute be called again and again while at most one interstitial is on
 * show. Execute starts Show as a detached coroutine, which shares _isShowing with it, and TearDown
 * cancels the token that a running show was given.
 */
#pragma once
#include "Advertising/InterstitialAdModel.h"
#include "Adverts/AdvertisingService.h"
#include "Rules/MetaServices.h"
#include "Shell/Navigation/PlayerIdle.h"

namespace Kvd::Advertising {

// Shows an interstitial that is due, when the player is idle on a main page. It checks once for each change of the
// game.
class InterstitialService final : public IExecuteMetaService, public ITearDownMetaService {
public:
    InterstitialService(std::shared_ptr<InterstitialAdModel> model, std::shared_ptr<IAdvertisingService> advertising,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<IClientGameAnalytics> analytics)
        : _model(std::move(model)), _advertising(std::move(advertising)), _root(std::move(root)),
          _navigator(std::move(navigator)), _analytics(std::move(analytics)) {}

    void Execute() override;
    void TearDown() override { _lifetime.Cancel(); }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Show(InterstitialAdId id);

    const std::shared_ptr<InterstitialAdModel> _model;
    const std::shared_ptr<IAdvertisingService> _advertising;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<MetaNavigator> _navigator;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    // _isInterstitialAdLoaded records that the first load was requested, not that an advert is
    // ready; for that, Execute asks _advertising.
    bool _isShowing = false, _isInterstitialAdLoaded = false;
    // Empty until a check first gets past the conditions in Execute, so it equals no version and
    // the first check is not skipped.
    std::optional<int32_t> _prevVersion;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Advertising

#pragma once
#include "Advertising/AdShowRules.h"
#include "Adverts/AdvertisingService.h"
#include "Rules/MetaModel.h"

namespace Kvd::Advertising::Model {

enum class AdStatus : int32_t { Ready, AnotherAdInProgress, PlacementOnCooldown, PlacementNotReady, NotLoaded };
DESCRIBED(AdStatus)

struct AdShowEndInfo {
    AdShowId adShowId;
    bool isSucceeded = false;
    std::optional<double> revenue; // in currency units
};

// Shows the rewarded advert of a show that the store has begun, and reports how it ended.
class IAdShowModel {
public:
    virtual ~IAdShowModel() = default;

    const Observable<AdShowId>& adShowStarted() const { return started; }
    const Observable<AdShowEndInfo>& adShowEnded() const { return ended; }
    virtual bool isAdShowing() const = 0;
    virtual Ref<AdMediatorRef> GetAdMediatorRef() const = 0;
    virtual AdStatus GetAdStatus(Ref<AdPlacementRef> placement) const = 0;
    virtual List<Ref<AdPlacementRef>> GetAllPlacementRefs() const = 0;
    virtual AdShowInfo GetAdShowInfo(AdShowId show) const = 0;
    // A cooldown shows as PlacementNotReady, without a time.
    std::optional<TimeSpan> GetCooldownTimeRemaining(Ref<AdPlacementRef>) const { return {}; }
    virtual bool IsGameplayPurchaseEnabled() const = 0;
    virtual bool IsSkipEnabled() const = 0;

    // Starts the show and returns at once. Throws during another one.
    virtual void ShowRewardedAd(AdShowId show) = 0;
    // Ends the shows that an earlier session left open, as watched or not by the static data.
    virtual void HandleInterruptedAdShows() = 0;

protected:
    const Subject<AdShowId> started;
    const Subject<AdShowEndInfo> ended;
};

class AdShowModel final : public IAdShowModel, public IDisposable {
public:
    AdShowModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<IAdvertisingService> advertising,
        std::shared_ptr<IClientGameAnalytics> analytics);
    void Dispose() override;

    bool isAdShowing() const override { return _isAdShowing; }
    Ref<AdMediatorRef> GetAdMediatorRef() const override { return _rules.GetAdMediatorRef(); }
    AdStatus GetAdStatus(Ref<AdPlacementRef> placement) const override;
    List<Ref<AdPlacementRef>> GetAllPlacementRefs() const override {
        return _rules.placements.GetAllPlacementRefs().Clone();
    }
    AdShowInfo GetAdShowInfo(AdShowId show) const override { return _rules.GetAdShowInfo(show); }
    bool IsGameplayPurchaseEnabled() const override { return _rules.IsEnabledInGamePlay(); }
    bool IsSkipEnabled() const override { return _rules.IsSkipEnabled(); }

    void ShowRewardedAd(AdShowId show) override;
    void HandleInterruptedAdShows() override;

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Show(AdShowId show);

    const std::shared_ptr<MetaModel> _meta;
    const AdShowRules& _rules;
    const std::shared_ptr<IAdvertisingService> _advertising;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    bool _isAdShowing = false;
    Disposable _readiness;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};

// Stands in for a scene without advertising: no placement is ever ready. Not used by the game.
class StubAdShowModel final : public IAdShowModel {
public:
    bool isAdShowing() const override { return false; }
    Ref<AdMediatorRef> GetAdMediatorRef() const override { return nullptr; }
    AdStatus GetAdStatus(Ref<AdPlacementRef>) const override { return AdStatus::PlacementNotReady; }
    List<Ref<AdPlacementRef>> GetAllPlacementRefs() const override { return {}; }
    AdShowInfo GetAdShowInfo(AdShowId) const override { throw NotSupportedException("There are no adverts."); }
    bool IsGameplayPurchaseEnabled() const override { return false; }
    bool IsSkipEnabled() const override { return false; }
    void ShowRewardedAd(AdShowId) override {}
    void HandleInterruptedAdShows() override {}
};

} // namespace Kvd::Advertising::Model

using Kvd::Advertising::Model::IAdShowModel;

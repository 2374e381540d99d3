#pragma once
#include "DI/Container.h"
#include "Streams/CompositeDisposable.h"
#include "Types/DescribeValues.h"

namespace Kvd::Meta {

// A background service that runs as long as the meta game. It is called in each phase whose interface it implements.
struct IMetaService {
    virtual ~IMetaService() = default;
};
struct IInitializeMetaService : virtual IMetaService {
    virtual void Initialize() = 0;
};
struct IExecuteMetaService : virtual IMetaService {
    virtual void Execute() = 0; // once a frame, also during a match
};
struct ITearDownMetaService : virtual IMetaService {
    virtual void TearDown() = 0;
};

// The order in which services are called, by class name. Names without a bound service are skipped.
constexpr std::string_view MetaServicesOrder[] = {
    "ChallengeRewardsService",
    "BattlePassStatusTrackingService",
    "DailyBonusStatusTrackingService",
    "TrialsStatusTrackingService",
    "StorePendingRewardsService",
    "NetPromoterScoreService",
    "StorePopupService",
    "PlayTimeMilestoneService",
    "HeartBeatService",
    "AnalyticsHeartBeatService",
    "RateMeService",
    "MetaMaintenanceService",
    "ExchangeEventsService",
    "HordeEventService",
    "InterstitialService",
    "PlayerLevelUpFanfareService",
    "CampaignActUnlockFanfareService",
    "SubscriptionService",
    "OfflineContentUpdateService",
    "TcfAgreementChecker",
};

// Adds a service to those that run with the meta game.
template<std::derived_from<IMetaService> T> void BindMetaService(Jub::DI::IScopeConfiguration& scope) {
    constexpr std::string_view fullName = FullName<T>(), name = fullName.substr(fullName.rfind(':') + 1);
    static_assert(std::ranges::count(MetaServicesOrder, name) == 1, "The order above has no place for it.");
    scope.Bind<IMetaService, T>(name);
}

// Runs the services of a scope.
class MetaServices final : public IDisposable {
public:
    explicit MetaServices(std::vector<std::shared_ptr<IMetaService>> services) : _services(std::move(services)) {}
    // Resolves all services that are bound in the scope.
    explicit MetaServices(Jub::DI::IScope& scope);

    // Starts calling the services in every frame.
    void Initialize();
    void Dispose() override;

private:
    std::vector<std::shared_ptr<IMetaService>> _services;
    bool _isInitialized = false, _isDisposed = false;
    CompositeDisposable _frames;
};

} // namespace Kvd::Meta

using Kvd::Meta::BindMetaService;
using Kvd::Meta::IExecuteMetaService;
using Kvd::Meta::IInitializeMetaService;
using Kvd::Meta::ITearDownMetaService;

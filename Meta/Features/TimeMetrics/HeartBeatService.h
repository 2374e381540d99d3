#pragma once
#include "Rules/MetaServices.h"
#include "Rules/Protocol/ServerProtocolActivityTracker.h"
#include "TimeMetrics/TimeMetricsModel.h"

namespace Kvd::Features::TimeMetrics {

// Sends a heartbeat when the connection has been quiet for a period, and at a longer period when it is busy.
class HeartBeatService final : public IInitializeMetaService, public IExecuteMetaService, public ITearDownMetaService {
public:
    HeartBeatService(std::shared_ptr<Meta::Protocol::ServerProtocolActivityTracker> tracker,
        std::shared_ptr<TimeMetricsModel> model, Ref<GameConfigRef> config)
        : _tracker(std::move(tracker)), _model(std::move(model)), _config(config) {}

    // Adds it to the services of a scope that has a connection. It can also be resolved by its own class.
    static void Register(Jub::DI::IScopeConfiguration& scope);

    // Starts the heartbeats again, or stops them, around the time in which the application is suspended.
    void Start();
    void Stop() { _isStarted = false; }

    void Initialize() override { Start(); }
    void Execute() override;
    void TearDown() override;

private:
    std::shared_ptr<Meta::Protocol::ServerProtocolActivityTracker> _tracker;
    std::shared_ptr<TimeMetricsModel> _model;
    Ref<GameConfigRef> _config;
    bool _isStarted = false, _isDisposed = false;
    std::optional<double> _lastHeartBeatTime;
};

} // namespace Kvd::Features::TimeMetrics

using Kvd::Features::TimeMetrics::HeartBeatService;

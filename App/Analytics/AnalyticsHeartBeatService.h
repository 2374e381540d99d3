#pragma once
#include "Diagnostics/Log.h"
#include "Records/GameConfig.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/MetaServices.h"
#include "Scene/Application.h"

namespace Kvd::Features::Analytics::Services {

// Logs a heartbeat at a fixed period of real time.
class AnalyticsHeartBeatService final : public IInitializeMetaService,
                                        public IExecuteMetaService,
                                        public ITearDownMetaService {
public:
    AnalyticsHeartBeatService(Ref<GameConfigRef> config, std::shared_ptr<IClientGameAnalytics> gameAnalytics)
        : _heartBeatPeriodSeconds(config->analyticsHeartBeatPeriodSecs), _gameAnalytics(std::move(gameAnalytics)) {}

    // Starts the heartbeats again after the application was suspended. Their period goes on meanwhile.
    void Start() {
        if (_isDisposed) return LOG(Error, "AnalyticsHeartBeatService already disposed!");
        _isStarted = true;
    }
    void Stop() { _isStarted = false; }

    void Initialize() override { Start(); }
    void Execute() override {
        const double now = Application::Get().GetTime().unscaled;
        if (!_isStarted || now < _nextBeatTime) return;
        _gameAnalytics->LogHeartBeatEvent();
        _nextBeatTime = now + _heartBeatPeriodSeconds;
    }
    void TearDown() override {
        _isDisposed = true;
        Stop();
    }

private:
    const double _heartBeatPeriodSeconds;
    const std::shared_ptr<IClientGameAnalytics> _gameAnalytics;
    double _nextBeatTime = 0;
    bool _isStarted = false, _isDisposed = false;
};

} // namespace Kvd::Features::Analytics::Services

using Kvd::Features::Analytics::Services::AnalyticsHeartBeatService;

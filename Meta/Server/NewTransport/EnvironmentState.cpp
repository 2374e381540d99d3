#include "Server/NewTransport/EnvironmentState.h"

namespace Kvd::Features::StartupEnvironmentState {

DESCRIBE(AuthenticationType, VALUES(DEVICE_ID_ONLY, ALL_PLATFORM_NETWORKS))
DESCRIBE(ServerProtocolType, VALUES(ControlledByEnvironmentState, Offline, BKS))
DESCRIBE(LeaderboardSettings, FIELDS(maintenance))
DESCRIBE(OlvaSettings, FIELDS(isDmaEnabled, appsFlyerWaitForTcfSec))
DESCRIBE(TapjoySettings, FIELDS(apiKey))
DESCRIBE(EnvironmentPlatformState,
    FIELDS(anrControllerSettings, leaderboardSettings, olvaSettings, tapjoySettings, platform, maintenance,
        forcedUpdate, message, forcedUpdateUrl, authenticationType, protocolType, useGzip))
DESCRIBE(EnvironmentState,
    FIELDS(platforms, gameId, bksUrl, bksId, notificationServiceUrl, notificationServiceRetryIntervalSeconds,
        regexpIgnoreExceptions, requestIdfaAtStartup, transportRequestAttempts, transportRequestTimeoutMs,
        transportPauseForRetryMs, tcfReadinessWaitTimeMs, freeSpaceRequirementSizeMB, isOLVASupportButtonForceDisabled,
        rootSplashScreenUrl, onlineStateAvailable, onlineToOfflineMigrationEnabled, geoIpInfoTimeoutMs))

OlvaSettings EnvironmentState::GetOlvaSettingsOrDefault() const {
    const EnvironmentPlatformState* const current = GetCurrentPlatformState();
    return current && current->olvaSettings ? *current->olvaSettings : OlvaSettings();
}

TapjoySettings EnvironmentState::GetTapjoySettingsOrDefault() const {
    const EnvironmentPlatformState* const current = GetCurrentPlatformState();
    return current && current->tapjoySettings ? *current->tapjoySettings : TapjoySettings();
}

const EnvironmentPlatformState* EnvironmentState::GetPlatformState(const String& platform) const {
    for (const EnvironmentPlatformState& state : platforms)
        if (state.platform == platform) return &state;
    return nullptr;
}

} // namespace Kvd::Features::StartupEnvironmentState

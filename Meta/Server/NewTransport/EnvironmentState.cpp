#include "Server/NewTransport/EnvironmentState.h"

namespace Kvd::Features::StartupEnvironmentState {

DESCRIBE(AuthenticationType, VALUES(DEVICE_ID_ONLY, ALL_PLATFORM_NETWORKS))
DESCRIBE(
    EnvironmentPlatformState, FIELDS(platform, maintenance, forcedUpdate, message, forcedUpdateUrl, authenticationType))
DESCRIBE(EnvironmentState, FIELDS(platforms, bksUrl, transportRequestAttempts, transportRequestTimeoutMs,
                               transportPauseForRetryMs, onlineStateAvailable, onlineToOfflineMigrationEnabled))

const EnvironmentPlatformState* EnvironmentState::GetPlatformState(const String& platform) const {
    for (const EnvironmentPlatformState& state : platforms)
        if (state.platform == platform) return &state;
    return nullptr;
}

} // namespace Kvd::Features::StartupEnvironmentState

#pragma once
#include "Types/Describe.h"
#include "Types/List.h"

namespace Kvd::Features::StartupEnvironmentState {

enum class AuthenticationType : int32_t { DEVICE_ID_ONLY, ALL_PLATFORM_NETWORKS };
DESCRIBED(AuthenticationType)

struct EnvironmentPlatformState {
    String platform; // "android"
    bool maintenance = false;
    bool forcedUpdate = false; // this game is too old
    String message;            // why it can't be played now
    String forcedUpdateUrl;
    AuthenticationType authenticationType{};
};
DESCRIBED(EnvironmentPlatformState)

// What the backend publishes about itself. It is read before anything else is asked.
struct EnvironmentState {
    List<EnvironmentPlatformState> platforms;
    String bksUrl; // of the backend
    // Of requests to it; 0 is the game's own choice.
    int32_t transportRequestAttempts = 0, transportRequestTimeoutMs = 0, transportPauseForRetryMs = 0;
    bool onlineStateAvailable = false;
    bool onlineToOfflineMigrationEnabled = false;

    // None when the platform is unknown.
    const EnvironmentPlatformState* GetPlatformState(const String& platform) const;
};
DESCRIBED(EnvironmentState)

} // namespace Kvd::Features::StartupEnvironmentState

using Kvd::Features::StartupEnvironmentState::EnvironmentState;

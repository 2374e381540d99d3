#pragma once
#include "Crashlytics/ANRController.h"
#include "Types/Describe.h"
#include "Types/List.h"

namespace Kvd::Features::StartupEnvironmentState {

enum class AuthenticationType : int32_t { DEVICE_ID_ONLY, ALL_PLATFORM_NETWORKS };
DESCRIBED(AuthenticationType)

enum class ServerProtocolType : int32_t { ControlledByEnvironmentState, Offline, BKS };
DESCRIBED(ServerProtocolType)

struct LeaderboardSettings {
    bool maintenance = false;
};
DESCRIBED(LeaderboardSettings)

// Settings with which the publisher's SDK starts.
struct OlvaSettings {
    bool isDmaEnabled = false;
    int32_t appsFlyerWaitForTcfSec = 0;
};
DESCRIBED(OlvaSettings)

// Settings of the offerwall.
struct TapjoySettings {
    String apiKey;
};
DESCRIBED(TapjoySettings)

struct EnvironmentPlatformState {
    String platform; // "android"
    bool maintenance = false;
    bool forcedUpdate = false; // this game is too old
    String message;            // why it can't be played now
    String forcedUpdateUrl;
    AuthenticationType authenticationType{};
    ServerProtocolType protocolType{};
    bool useGzip = false; // not used: any answer may be compressed
    std::optional<AnrController::AnrControllerSettings> anrControllerSettings;
    std::optional<LeaderboardSettings> leaderboardSettings;
    std::optional<OlvaSettings> olvaSettings;
    std::optional<TapjoySettings> tapjoySettings;
};
DESCRIBED(EnvironmentPlatformState)

// What the backend publishes about itself. It is read before anything else is asked.
struct EnvironmentState {
    List<EnvironmentPlatformState> platforms;
    String bksUrl; // of the backend
    String gameId, bksId;
    // Retry settings for backend requests; 0 uses the default.
    int32_t transportRequestAttempts = 0, transportRequestTimeoutMs = 0, transportPauseForRetryMs = 0;
    bool onlineStateAvailable = false;
    bool onlineToOfflineMigrationEnabled = false;

    String notificationServiceUrl;
    int32_t notificationServiceRetryIntervalSeconds = 0;
    String regexpIgnoreExceptions; // a literal part of the class names of errors that open no dialog
    bool requestIdfaAtStartup = false;
    int32_t tcfReadinessWaitTimeMs = 0;
    int32_t freeSpaceRequirementSizeMB = 0; // 0 skips the check
    bool isOLVASupportButtonForceDisabled = false;
    String rootSplashScreenUrl;
    std::optional<int32_t> geoIpInfoTimeoutMs;

    String eTag; // names the version of the server's file that this is; absent without one

    // The name under which a desktop finds its entry, its resource map and its static data.
    static constexpr const char* CurrentPlatform = "android";

    const EnvironmentPlatformState* GetCurrentPlatformState() const { return GetPlatformState(CurrentPlatform); }
    OlvaSettings GetOlvaSettingsOrDefault() const;
    TapjoySettings GetTapjoySettingsOrDefault() const;
    // Returns nullptr when the platform has no entry.
    const EnvironmentPlatformState* GetPlatformState(const String& platform) const;
};
DESCRIBED(EnvironmentState)

} // namespace Kvd::Features::StartupEnvironmentState

using Kvd::Features::StartupEnvironmentState::EnvironmentState;
using Kvd::Features::StartupEnvironmentState::ServerProtocolType;

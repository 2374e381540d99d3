#pragma once
#include "Server/NewTransport/EnvironmentState.h"
#include "Types/List.h"

namespace Kvd::Features::RuntimeProperties {

// Where the environment, the A/B tests and the static data come from.
enum class StartupContentMode : int32_t {
    Offline, // built into the game
    Cached,  // downloaded if possible, else the last copy, else built in
    Online,  // downloaded
};
DESCRIBED(StartupContentMode)

// Where assets come from: only the content folder, or downloaded bundles first.
enum class DlcAssetSourceType : int32_t { EditorAssets, OnlineBundles, OnlineBundlesAndEditorAssets };
DESCRIBED(DlcAssetSourceType)

enum class LocalizationSourceOverride : int32_t { None, Resources, Binary };
DESCRIBED(LocalizationSourceOverride)

// Says which server and which content this build uses.
struct RuntimeGameProperties {
    static constexpr const char* DeviceEmbeddedRuntimePropertiesPath = "RuntimeGameProperties_DeviceEmbedded";
    // A file of this name in the data folder overrides single values.
    static constexpr const char* OverrideFileName = "OverrideRuntimeGameProperties.json";

    String baseUrl;        // of the environment and the A/B tests
    String dlcResourceMap; // the file name of a local resource map, used instead of the server's
    DlcAssetSourceType dlcSourceType{};
    StartupContentMode startupContentMode{};
    String offlineEnvState, offlineABTesting; // content files
    String stateCheckerDumpFolderName;
    ServerProtocolType serverProtocolType{};
    LocalizationSourceOverride localizationSourceOverride{};
    String XSkipServerMaintenance; // the request header that lets testers in during maintenance

    // Reads the content file of this name, or throws.
    static RuntimeGameProperties Read(const String& name);
    // Returns the names of all content files that Read accepts.
    static List<String> FindNames();
    // Reads the built-in properties and applies the override file. Throws when either is faulty.
    static RuntimeGameProperties Load();
};
DESCRIBED(RuntimeGameProperties)
using IRuntimeGamePropertiesProvider = RuntimeGameProperties;

} // namespace Kvd::Features::RuntimeProperties

using Kvd::Features::RuntimeProperties::DlcAssetSourceType;
using Kvd::Features::RuntimeProperties::RuntimeGameProperties;
using Kvd::Features::RuntimeProperties::StartupContentMode;

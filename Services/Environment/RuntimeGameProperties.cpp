#include "Environment/RuntimeGameProperties.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Json/JSONCodec.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Kvd::Features::RuntimeProperties {

struct OverrideRuntimeGamePropertiesData {
    String baseUrl, dlcResourceMap, stateCheckerDumpFolderName;
    std::optional<ServerProtocolType> serverProtocolType;
    std::optional<StartupContentMode> configType;
    std::optional<DlcAssetSourceType> dlcSourceType;
    std::optional<LocalizationSourceOverride> localizationSourceOverride;
};
DESCRIBED(OverrideRuntimeGamePropertiesData)

DESCRIBE(StartupContentMode, VALUES(Offline, Cached, Online))
DESCRIBE(DlcAssetSourceType, VALUES(EditorAssets, OnlineBundles, OnlineBundlesAndEditorAssets))
DESCRIBE(LocalizationSourceOverride, VALUES(None, Resources, Binary))
DESCRIBE(RuntimeGameProperties,
    FIELDS(baseUrl, dlcResourceMap, dlcSourceType, startupContentMode, offlineEnvState, offlineABTesting,
        stateCheckerDumpFolderName, serverProtocolType, localizationSourceOverride, XSkipServerMaintenance))
DESCRIBE(OverrideRuntimeGamePropertiesData, FIELDS(baseUrl, serverProtocolType, configType, dlcSourceType,
                                                dlcResourceMap, stateCheckerDumpFolderName, localizationSourceOverride))

static void Apply(const OverrideRuntimeGamePropertiesData& given, RuntimeGameProperties& to) {
    if (!given.baseUrl.IsNull()) to.baseUrl = given.baseUrl;
    if (!given.dlcResourceMap.IsNull()) to.dlcResourceMap = given.dlcResourceMap;
    if (!given.stateCheckerDumpFolderName.IsNull()) to.stateCheckerDumpFolderName = given.stateCheckerDumpFolderName;
    to.startupContentMode = given.configType.value_or(to.startupContentMode);
    to.dlcSourceType = given.dlcSourceType.value_or(to.dlcSourceType);
    to.localizationSourceOverride = given.localizationSourceOverride.value_or(to.localizationSourceOverride);
    to.serverProtocolType = given.serverProtocolType.value_or(ServerProtocolType::ControlledByEnvironmentState);
}

List<String> RuntimeGameProperties::FindNames() {
    const String content = Folders::Current().content;
    List<String> names;
    for (const String& path : Files::Below(content))
        if (const String file = path.Substring(content.Length() + 1); file.StartsWith("RuntimeGameProperties_"))
            names.Add(file.Replace(".json", ""));
    return names;
}

RuntimeGameProperties RuntimeGameProperties::Read(const String& name) {
    const AuthoredFile file = ReadContent(name);
    return AuthoredReader(file).Read<RuntimeGameProperties>(file.Root());
}

RuntimeGameProperties RuntimeGameProperties::Load() {
    if (!Files::Exists(ContentFile(String(DeviceEmbeddedRuntimePropertiesPath) + ".json")))
        throw IOException("Cannot load RuntimeGameProperties from 'RuntimeGameProperties_DeviceEmbedded'");
    RuntimeGameProperties properties = Read(DeviceEmbeddedRuntimePropertiesPath);
    const String path = Files::PathBelow(Folders::Current().data, OverrideFileName);
    try {
        if (Files::Exists(path))
            Apply(JSON::JSONCodec().Decode<OverrideRuntimeGamePropertiesData>(Files::Read(path)), properties);
    } catch (const Exception& error) {
        throw IOException("This file is faulty. Correct it or delete it.\n" + path + "\n" + error.Message());
    }
    return properties;
}

} // namespace Kvd::Features::RuntimeProperties

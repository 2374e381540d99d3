#pragma once
#include "DI/Container.h"
#include "Dlc/IDlcGateAssetManager.h"
#include "Environment/RuntimeGameProperties.h"

namespace Kvd::Features::DLC {

// Names the resource map to use.
struct DlcResourceMap {
    String resourceMapId; // its key in the A/B settings
    String fullUrl = "", fileName = "", baseUrl = "";
    bool offline = false; // it is a local file that the runtime properties name

    static DlcResourceMap Create(const RuntimeGameProperties& properties, const Map<String, String>& abTesting);
};

enum class DlcConfirmationResult : int32_t { Unknown, Confirmed, No };

// Asks before a large download at the start.
struct DlcShowStartupUpdateDialog
    : std::function<Async<DlcConfirmationResult>(String localizedSize, CancellationToken token)> {
    using function::function;
};

enum class DlcDeviceTier : int32_t { High, Medium, Low };

// Opens the content scope, a child of the root scope, for one meta game. It has IDlcGateAssetManager, IAssetProvider
// and DlcConnectionProblemNotifierFactory, and the folder of the downloaded bundles as the String
// "dlcPersistentBundles". Until it is disposed, the root's IAssetProvider loads through it.
Async<std::shared_ptr<Jub::DI::IConfigurableScope>> LoadDlcScope(std::shared_ptr<Jub::DI::IConfigurableScope> root,
    bool debug, DlcAssetSourceType sourceType, Ref<DlcConfigRef> config, DlcResourceMap resourceMap,
    CancellationToken token);

} // namespace Kvd::Features::DLC

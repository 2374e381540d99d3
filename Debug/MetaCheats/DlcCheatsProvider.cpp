#include "Dlc/IDlcGateAssetManager.h"
#include "Files/Files.h"
#include "MetaCheats/MetaCheats.h"
#include "Scene/Application.h"
#include "Shell/Common/Hints.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Text/Format.h"

#include <filesystem>

namespace Kvd::Fyr::Meta {

namespace {

// Shows the state of the downloadable content, and downloads, checks or removes its bundles.
class DlcCheatsProvider final : public Cheats::ICheatItemProvider {
public:
    DlcCheatsProvider(Jub::DI::IScope& meta, String catalogPath)
        : _meta(meta), _catalogPath(std::move(catalogPath)), _gates(meta.Resolve<IDlcGateAssetManager>()),
          _persistentBundlesFolder(*meta.Resolve<String>("dlcPersistentBundles")),
          _onlinePath(*meta.Resolve<String>("onlinePath")) {}

    Observable<Cheats::CheatItems> items() const override {
        return _somethingChanged.StartWith({}).Select([this] { return GetItems(); });
    }

private:
    using Gate = Ref<DlcGateRef>;

    Cheats::CheatItems GetItems() const {
        Cheats::CheatItems items;
        const auto named = [&](const char* name) { return Cheats::CheatBuilder::Configure(name, _catalogPath); };
        const auto addInfo = [&](const char* name, std::function<String()> info) {
            named(name).WithUserInfo(std::move(info)).AddTo(items, [] {});
        };
        addInfo("online path", [this] { return _onlinePath; });
        if (const List<String> maps = _gates->resourceMaps(); maps.Count() == 2) {
            addInfo("resourceMap info", [name = maps[0]] { return name; });
            addInfo("localizationMap info", [name = maps[1]] { return name; });
        } else {
            addInfo("map failed", nullptr);
        }
        addInfo("loaded gates", [this] { return JoinLoadedGates("\n"); });
        named("download and load gate").AddParam<Gate>("gate").AddTo(items, [this](Gate gate) {
            RunCheat(_meta, DownloadAndLoad(_gates, gate, *_meta.Resolve<ShowTextHint>(), _somethingChanged));
        });
        addInfo("dlc status", [this] { return DumpState(); });
        addInfo("downloaded bundles", [this] { return DescribeFolder(); });
        named("remove all bundles").WithUserInfo([] {
            return "all downloaded bundles will be removed";
        }).AddTo(items, [this] { RemoveAndRestart(ListFolder()); });
        named("check bundles").AddParam<Gate>("gate").AddTo(items, [this](Gate gate) {
            _gates->MarkCheckBundles(gate);
            RemoveAndRestart({});
        });
        named("remove gate bundles")
            .AddParam<Gate>("gate")
            .WithUserInfo([](Gate) {
            return "all bundles with dependencies for gate will be removed";
        }).AddTo(items, [this](Gate gate) { RemoveAndRestart(_gates->GetBundleFiles(gate)); });
        return items;
    }

    static Async<> DownloadAndLoad(
        std::shared_ptr<IDlcGateAssetManager> gates, Gate gate, ShowTextHint showHint, Subject<> somethingChanged) {
        if (!gates->IsDownloaded(gate)) {
            showHint("Downloading start");
            const Async<> download = gates->DownloadAsync(gate, {});
            while (!download.IsCompleted()) {
                showHint(
                    Format("Still downloading: {0}%", gates->GetDownloadProgress(gate).GetProgressNormalized() * 100));
                co_await Application::Get().Delay(1.5);
            }
            co_await download;
            showHint("Downloading finish");
        }
        co_await gates->LoadAsync(gate, {});
        somethingChanged.OnNext();
    }

    String JoinLoadedGates(const char* separator) const {
        List<String> ids;
        for (const Gate gate : _gates->gates()) ids.Add(gate->id.id);
        return String::Join(separator, ids);
    }

    String DumpState() const {
        const Ref<DlcConfigRef> config = *_meta.Resolve<Ref<DlcConfigRef>>();
        return Format("dlc config: {0}\ndlc path: {1}\ndlc maps: {2}\ndlc gates: {3}", config ? config->id.id : "nok",
            _onlinePath, String::Join(", ", _gates->resourceMaps()), JoinLoadedGates(", "));
    }

    // Returns the names of the files directly in the folder of the bundles.
    List<String> ListFolder() const {
        List<String> names;
        for (const String& path : Files::Below(_persistentBundlesFolder))
            if (Files::FolderOf(path) == _persistentBundlesFolder) names.Add(path.Substring(path.LastIndexOf("/") + 1));
        return names;
    }

    String DescribeFolder() const {
        if (!std::filesystem::exists(_persistentBundlesFolder.View()))
            return "Not found directory: \"" + _persistentBundlesFolder + "\"";
        return _persistentBundlesFolder + ":\n" + String::Join("\n", ListFolder());
    }

    void RemoveAndRestart(const List<String>& names) const {
        for (const String& name : names) Files::Remove(Files::PathBelow(_persistentBundlesFolder, name));
        (*_meta.Resolve<DoSoftRestart>())();
    }

    Jub::DI::IScope& _meta;
    const String _catalogPath;
    const std::shared_ptr<IDlcGateAssetManager> _gates;
    const String _persistentBundlesFolder, _onlinePath;
    const Subject<> _somethingChanged;
};

const MetaCheatsFolder dlcCheats("DLC", [](Jub::DI::IScope& meta, const String& path) {
    return std::shared_ptr<Cheats::ICheatItemProvider>(std::make_shared<DlcCheatsProvider>(meta, path));
});

} // namespace

} // namespace Kvd::Fyr::Meta

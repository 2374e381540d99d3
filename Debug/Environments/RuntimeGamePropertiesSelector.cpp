#include "Environments/RuntimeGamePropertiesSelector.h"

#include "BuildTag/BuildInfo.h"
#include "BuildTag/BuildTagsFactory.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Startup/StartGame.h"
#include "Startup/StartOption.h"
#include "Text/Format.h"

#include <regex>

namespace Kvd::Ibo {

DESCRIBE(RuntimeGamePropertiesEnvironmentViewModel, PROPERTIES(title, text, color) ACTIONS(Choose))
DESCRIBE(RuntimeGamePropertiesSelectorViewModel, BASE(UI::IRootDialogNoRxViewModel) PROPERTIES(buildTag, isListShown,
                                                     environments) ACTIONS(ClickShowEnvironmentScreen))

namespace {

constexpr std::string_view AssetPrefix = "RuntimeGameProperties_";

String RememberedChoiceFile() { return Folders::Current().data + "/runtimeGamePropertiesPrefId"; }

Async<> ShowBuildTags(
    std::shared_ptr<RuntimeGamePropertiesEnvironmentViewModel> button, String baseUrl, CancellationToken token) {
    using BuildTag::BuildTags;
    const BuildTags tags = co_await BuildTag::BuildTagsFactory::RequestTagsAsync(baseUrl, token);
    button->text = Format("{0}\nBKSTag: {1}\nReferenceTag: {2}\nBundleTag: {3}\nLocalizationTag: {4}", baseUrl,
        tags.serverBuildTag, tags.referenceTag, BuildTags::TextOf(tags.resourceMapTags),
        BuildTags::TextOf(tags.localizationTags));
}

Async<> ChooseEnvironmentAndStart(Jub::DI::IScope& root, String) {
    std::vector<NamedRuntimeGameProperties> list;
    for (const String& name : RuntimeGameProperties::FindNames())
        list.push_back({name, RuntimeGameProperties::Read(name)});
    const auto properties = root.Resolve<RuntimeGameProperties>();
    const auto selector = std::make_shared<RuntimeGamePropertiesSelectorViewModel>(std::move(list), *properties);
    co_await root.Resolve<UI::Root::IRootViewModel>()->ShowDialog(selector);
    *properties = selector->chosen;
    co_await (*root.Resolve<Roomfall::StartGame>())();
}

const StartOption environmentsOption("--environments",
    {.help = "choose the server's environment before the game starts", .instead = ChooseEnvironmentAndStart});

} // namespace

Color RuntimeGamePropertiesEnvironmentViewModel::GetMarkerColor(const NamedRuntimeGameProperties& asset) {
    static const std::regex prodRegex(R"((\d.[\d.\w]+))");
    const String& url = asset.properties.baseUrl;
    if (std::regex_search(url.CString(), prodRegex)) return {1, 0, 0, 1};
    if (url.Contains("pre-prod")) return {1, 0.92156863f, 0.015686275f, 1};
    if (url.Contains("review")) return {1, 128 / 255.0f, 0, 1};
    if (asset.name.Contains("Offline")) return {0, 0, 0, 0};
    return url.Contains("dev-1") ? Color{0, 1, 0, 1} : Color{0, 0, 1, 1};
}

RuntimeGamePropertiesSelectorViewModel::RuntimeGamePropertiesSelectorViewModel(
    std::vector<NamedRuntimeGameProperties> list, RuntimeGameProperties fallback)
    : buildTag(Format("BuildTag: {0}     Platform: {1}", EngineBuildSystem::BuildInfo::buildTag(),
          EnvironmentState::CurrentPlatform)),
      chosen(std::move(fallback)), _list(std::move(list)),
      _frames(Application::Get().UnscaledFrames().Subscribe([this](float seconds) { CountDown(seconds); })) {
    const String remembered = Files::Exists(RememberedChoiceFile()) ? String(Files::Read(RememberedChoiceFile())) : "";
    if (const auto asset = std::ranges::find(_list, remembered, &NamedRuntimeGameProperties::name);
        asset != _list.end())
        chosen = asset->properties;
    if (remembered.IsNullOrEmpty()) ClickShowEnvironmentScreen();
}

void RuntimeGamePropertiesSelectorViewModel::ClickShowEnvironmentScreen() {
    if (std::exchange(isListShown, true)) return;
    for (const NamedRuntimeGameProperties& asset : _list) {
        const String& baseUrl = asset.properties.baseUrl;
        const auto button = std::make_shared<RuntimeGamePropertiesEnvironmentViewModel>(
            Format("{0}        DLC: {1}", asset.name.Replace(AssetPrefix, ""),
                TypeOf<DlcAssetSourceType>().NameOf(int64_t(asset.properties.dlcSourceType))),
            baseUrl, RuntimeGamePropertiesEnvironmentViewModel::GetMarkerColor(asset),
            [this, &asset] { Choose(asset); });
        environments.Add(button);
        if (!baseUrl.IsNullOrEmpty()) ShowBuildTags(button, baseUrl, _requests.Token()).Detach();
    }
}

// A long frame counts as a short one, so that a slow start leaves time to press the button.
void RuntimeGamePropertiesSelectorViewModel::CountDown(float seconds) {
    if (!isListShown && (_autoFold -= std::clamp(seconds, 0.0f, 1 / 30.0f)) <= 0) Close();
}

void RuntimeGamePropertiesSelectorViewModel::Choose(const NamedRuntimeGameProperties& asset) {
    if (closeRequested()) return;
    Files::Write(RememberedChoiceFile(), asset.name);
    chosen = asset.properties;
    _requests.Cancel();
    Close();
}

} // namespace Kvd::Ibo

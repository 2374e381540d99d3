#include "Launcher/Launcher.h"

#include "BuildTag/BuildInfo.h"
#include "DamageCheck/DPSCheckingConfigWindowViewModel.h"
#include "Diagnostics/Log.h"
#include "Overlays/Overlays.h"
#include "Quality/QelQualitySettings.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"
#include "Settings/FeatureToggles.h"
#include "Settings/TutorialSwitches.h"
#include "Startup/StartGame.h"
#include "Types/Describe.h"

namespace Roomfall {

DESCRIBE(Launcher, BASE(Component) FIELDS(panel, row, seedInput, snapshotInput, dropCounters, status) FIELDS(
                       debugGui, useStateChecker, use3DBackground, useBatching, generatorProfiler, loadingBundles)
                       ACTIONS(Play, LoadMeta, LoadHub, LoadDamageCheck, OpenTestScene))

using Common::QualitySettings::QelQualitySettings;

namespace {

constexpr std::string_view SeedKey = "debugInitSeedTextPrefId", SnapshotKey = "debugInitSnapshotTextPrefId",
                           DropCountersKey = "dropCountersEnabledPrefId", DebugGuiKey = "debugInitDebugGuiPrefId",
                           StateCheckerKey = "UseStateCheckerId";

// The build's own properties are taken as the game has them, with the override file applied.
constexpr const char *PropertiesPrefix = "RuntimeGameProperties_", *OwnProperties = "DeviceEmbedded";

void SetOptions(Dropdown& dropdown, const List<String>& texts) {
    List<DropdownOption> options;
    for (const String& text : texts) options.Add({text});
    dropdown.options(options);
}

// "testBots" becomes "test Bots"; the label's style makes capitals of it.
String SeparateWords(const String& name) {
    std::string words;
    for (const char letter : name.View()) {
        if (std::isupper(letter)) words += ' ';
        words += letter;
    }
    return words;
}

const String& GetChosenText(const Dropdown& dropdown) { return dropdown.options()[dropdown.value()].text; }

// Logs the error that is being handled, and returns a text for the status line.
String ReportFailure(const Exception& error) {
    LOG_AS(AppLogger, Error, ErrorText(std::current_exception()));
    return Format("<color=ruby>{0}</color>", String(error.what()));
}

// These two outlive the launcher that starts them.
Async<> BootIntoDamageCheck(Jub::DI::IScope& root) {
    root.Resolve<TutorialSwitches>()->skipsTutorial = true; // its match would hide the window
    co_await (*root.Resolve<StartGame>())();
    if (const auto meta = (*root.Resolve<FindMetaScope>())())
        (*meta->Resolve<ShowDPSCheckingConfigWindow>())({}).Detach();
}

Async<> VisitTestScene(Jub::DI::IScope& root, std::shared_ptr<IReference> reference, String name) {
    String status = "";
    try {
        co_await Application::Get().NextFrame(); // the button's click must end before its scene does
        co_await TestScene::Run(root, name);
    } catch (const OperationCanceledException&) {
        co_return;
    } catch (const Exception& error) {
        status = ReportFailure(error);
    }
    Launcher::Open(root, reference).status->text(status);
}

} // namespace

Launcher& Launcher::Open(Jub::DI::IScope& root, std::shared_ptr<IReference> reference) {
    Application::Get().LoadScene("Scenes/Launcher");
    Launcher& launcher = *Application::Get().FindComponents<Launcher>().at(0);
    launcher._root = root.weak_from_this();
    launcher._reference = std::move(reference);
    launcher._preferences = root.Resolve<Preferences>();
    launcher.Fill();
    return launcher;
}

void Launcher::Fill() {
    for (LauncherList& list : GetLauncherLists(*_reference)) {
        Dropdown& dropdown = AddDropdown(list.name, list.options, list.initial);
        _rows.push_back({std::move(list), &dropdown});
        if (_rows.back().list.name == "scenario") AddTagFilter();
    }
    for (const auto& [list, dropdown] : _rows) {
        const auto onChange = list.name == "map" ? &Launcher::SetProfilerMap : &Launcher::ShowGeneratorInput;
        dropdown->valueChanged.Subscribe([this, onChange](int32_t) { (this->*onChange)(); }).AddTo(_subscriptions);
    }
    SetProfilerMap();
    seedInput->text(_preferences->GetText(SeedKey));
    snapshotInput->text(_preferences->GetText(SnapshotKey));
    dropCounters->isOn(_preferences->GetInt(DropCountersKey, 1) > 0);
    ShowGeneratorInput();
    AddQualityList();
    List<String> environments;
    for (const String& name : RuntimeGameProperties::FindNames()) environments.Add(name.Replace(PropertiesPrefix, ""));
    _runtimeProperties = &AddDropdown("runtimeProperties", environments, environments.IndexOf(OwnProperties));
    _testScene = &AddDropdown("testScene", TestScene::FindNames(), 0);
    BindToggles();
}

void Launcher::SetProfilerMap() const {
    const auto assets = Jub::DI::Lock(_root)->Resolve<Kvd::Features::DLC::Providers::IAssetProvider>();
    generatorProfiler->SetMap(
        ReadChoices().map, std::make_shared<Kvd::Features::Gameplay::LevelGenerator::Loader>(assets));
}

void Launcher::AddQualityList() {
    const auto settings = Jub::DI::Lock(_root)->Resolve<QelQualitySettings>();
    List<String> names = settings->GetPresetNames();
    names.Insert(0, "Auto Preset (" + settings->currentPreset()->_presetName + ")");
    _quality = &AddDropdown("quality", names, 0);
    _quality->value(settings->GetDevicePresetIndexFromPlayerPrefs() + 1); // the game's settings choose it too
}

void Launcher::BindToggles() {
    const auto bind = [this](Toggle& toggle, bool isOn, std::function<void(bool)> write) {
        toggle.isOn(isOn);
        toggle.valueChanged.Subscribe(std::move(write)).AddTo(_subscriptions);
    };
    bind(*debugGui, _preferences->GetInt(DebugGuiKey, 1) > 0, ShowMonitors);
    ShowMonitors(debugGui->isOn());
    const auto features = Jub::DI::Lock(_root)->Resolve<FeatureToggles>();
    // The game reads this one as a number.
    bind(*useStateChecker, _preferences->GetInt(StateCheckerKey, Kvd::EngineBuildSystem::BuildInfo::isDevelopment) != 0,
        [preferences = _preferences](bool isOn) {
        preferences->SetInt(StateCheckerKey, isOn);
        preferences->Save();
    });
    bind(*use3DBackground, features->use3DBackground(), [features](bool isOn) { features->use3DBackground(isOn); });
    bind(*useBatching, features->useBatching(), [features](bool isOn) { features->useBatching(isOn); });
}

Dropdown& Launcher::AddDropdown(const String& name, const List<String>& options, int32_t initial) {
    constexpr size_t columns = 5;
    constexpr Vector2 pitch{243, -80};
    const size_t index = row->Parent()->Children().size() - 1;
    SceneObject& object = Instantiate(*row, row->Parent());
    RectTransform& rect = *object.GetComponent<RectTransform>();
    rect.anchoredPosition(rect.anchoredPosition() + Vector2{float(index % columns), float(index / columns)} * pitch);
    object.name = name;
    object.activeSelf(true);
    object.GetComponentsInChildren<Label>().at(0)->text(SeparateWords(name));
    Dropdown& dropdown = *object.GetComponentsInChildren<Dropdown>().at(0);
    SetOptions(dropdown, options);

    const String key = "Launcher/" + name;
    const auto stored = std::ranges::find(options, _preferences->GetText(key));
    dropdown.value(stored == options.end() ? initial : static_cast<int32_t>(stored - options.begin()));
    const auto store = [this, key, &dropdown](int32_t index) {
        _preferences->SetText(key, dropdown.options()[index].text);
        _preferences->Save();
    };
    dropdown.valueChanged.Subscribe(store).AddTo(_subscriptions);
    return dropdown;
}

// Filters the row that was added last. Choosing a tag selects its first scenario.
void Launcher::AddTagFilter() {
    List<String> tags = GetScenarioTags(*_reference);
    tags.Insert(0, "-- All --");
    const String stored = GetChosenText(*_rows.back().dropdown);
    Dropdown& filter = AddDropdown("scenarioTag", tags, 0);
    const auto refill = [this, &filter, index = _rows.size() - 1](int32_t tag) {
        auto& [list, dropdown] = _rows[index];
        list = GetScenarioList(*_reference, tag > 0 ? filter.options()[tag].text : "");
        SetOptions(*dropdown, list.options);
        dropdown->value(1);
    };
    filter.valueChanged.Subscribe(refill).AddTo(_subscriptions);
    refill(filter.value());
    const auto& [list, dropdown] = _rows.back();
    if (list.options.Contains(stored)) dropdown->value(list.options.IndexOf(stored));
}

LaunchChoices Launcher::ReadChoices() const {
    LaunchChoices choices{
        .levelSeed = seedInput->text(), .snapshot = snapshotInput->text(), .usesDropCounters = dropCounters->isOn()};
    for (const auto& [list, dropdown] : _rows)
        if (!list.options.IsEmpty()) list.choose(choices, dropdown->value());
    return choices;
}

void Launcher::ShowGeneratorInput() const {
    const GeneratorType generator = ReadChoices().generator;
    seedInput->Object().activeSelf(generator == GeneratorType::FromSeed);
    snapshotInput->Object().activeSelf(generator == GeneratorType::FromSnapshot);
}

void Launcher::SaveInputs() const {
    _preferences->SetText(SeedKey, seedInput->text());
    _preferences->SetText(SnapshotKey, snapshotInput->text());
    _preferences->SetInt(DropCountersKey, dropCounters->isOn());
    _preferences->SetInt(DebugGuiKey, debugGui->isOn());
    Jub::DI::Lock(_root)->Resolve<QelQualitySettings>()->SetPreset(GetChosenText(*_quality));
    _preferences->Save();
}

void Launcher::LoadMeta() {
    if (IsPlaying()) return;
    SaveInputs();
    Object().Destroy();
    (*Jub::DI::Lock(_root)->Resolve<StartGame>())().Detach();
}

void Launcher::LoadDamageCheck() {
    if (IsPlaying()) return;
    SaveInputs();
    Object().Destroy();
    BootIntoDamageCheck(*Jub::DI::Lock(_root)).Detach();
}

void Launcher::OpenTestScene() { VisitScene(GetChosenText(*_testScene)); }

void Launcher::VisitScene(const String& name) const {
    if (IsPlaying()) return;
    SaveInputs();
    VisitTestScene(*Jub::DI::Lock(_root), _reference, name).Detach();
}

void Launcher::Play() {
    if (!IsPlaying()) PlayRun().Detach();
}

Async<> Launcher::PlayRun() {
    try {
        SaveInputs();
        co_await LoadContent();
        _run = std::make_unique<LaunchedRun>(*Jub::DI::Lock(_root), _reference, ReadChoices());
        co_await _run->ShowLoading();
        panel->activeSelf(false);
        const RoomEndReasonTypes reason = (co_await _run->Play()).reason;
        status->text(reason == RoomEndReasonTypes::Passed     ? "The last run was won."
                     : reason == RoomEndReasonTypes::UserExit ? "The last run was left."
                                                              : "The last run was lost.");
    } catch (const OperationCanceledException&) {
        co_return; // the launcher is being destroyed
    } catch (const Exception& error) {
        status->text(ReportFailure(error));
    }
    EndRun();
    panel->activeSelf(true);
}

Async<> Launcher::LoadContent() {
    _content = std::make_unique<LauncherContent>(*Jub::DI::Lock(_root), _reference->GetAll<GameConfigRef>()[0]);
    const Disposable hideProgress([slider = loadingBundles] {
        if (slider) slider->Object().activeSelf(false);
    });
    const Disposable showProgress = Application::Get().Frames().Subscribe([this](float) {
        const std::optional<float> progress = _content->GetDownloadProgress();
        loadingBundles->Object().activeSelf(progress.has_value());
        loadingBundles->value(progress.value_or(0));
    });
    const String& chosen = GetChosenText(*_runtimeProperties);
    RuntimeGameProperties properties = chosen == OwnProperties ? RuntimeGameProperties::Load()
                                                               : RuntimeGameProperties::Read(PropertiesPrefix + chosen);
    co_await _content->DownloadBundles(std::move(properties));
    _content->AddBundledSounds();
}

void Launcher::EndRun() {
    _run.reset();
    _content.reset();
}

} // namespace Roomfall

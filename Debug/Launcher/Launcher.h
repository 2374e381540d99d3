#pragma once
#include "Files/Preferences.h"
#include "Launcher/DebugInitGeneratorProfiler.h"
#include "Launcher/LaunchedRun.h"
#include "Launcher/LauncherContent.h"
#include "Launcher/LauncherLists.h"
#include "TestScenes/TestScene.h"
#include "Ui/Dropdown.h"
#include "Ui/InputField.h"

namespace Roomfall {

// A panel from which a developer starts runs. It remembers all choices, and comes back after each run or failure.
class Launcher final : public Component {
public:
    // Loads the launcher's scene. The root scope must outlive the launcher.
    static Launcher& Open(Jub::DI::IScope& root, std::shared_ptr<IReference> reference);

    // Does nothing while a run is going on.
    void Play();
    // Closes the launcher and boots the game.
    void LoadMeta();
    // Closes the launcher, boots the game and opens the damage check there.
    void LoadDamageCheck();
    // Shows a scene in place of the launcher, until Escape: the lobby without the game, or the chosen test scene.
    void LoadHub() { VisitScene(TestScene::LobbyName); }
    void OpenTestScene();
    bool IsPlaying() const { return _content != nullptr; }

    Handle<SceneObject> panel;
    Handle<SceneObject> row; // inactive; copied for each list
    Handle<InputField> seedInput, snapshotInput;
    Handle<Toggle> dropCounters, debugGui, useStateChecker, use3DBackground, useBatching;
    Handle<DebugInitGeneratorProfiler> generatorProfiler;
    Handle<Slider> loadingBundles;
    Handle<Label> status; // how the last run ended

private:
    struct Row {
        LauncherList list;
        Handle<Dropdown> dropdown;
    };

    void OnDestroy() override { EndRun(); }
    void Fill();
    Dropdown& AddDropdown(const String& name, const List<String>& options, int32_t initial);
    void AddTagFilter();
    void AddQualityList();
    void BindToggles();
    LaunchChoices ReadChoices() const;
    void ShowGeneratorInput() const;
    void SaveInputs() const;
    void SetProfilerMap() const;
    void VisitScene(const String& name) const;
    Async<> PlayRun();
    Async<> LoadContent();
    void EndRun();

    std::weak_ptr<Jub::DI::IScope> _root;
    std::shared_ptr<IReference> _reference;
    std::shared_ptr<Preferences> _preferences;
    std::vector<Row> _rows;
    Handle<Dropdown> _quality, _runtimeProperties, _testScene;
    CompositeDisposable _subscriptions;
    std::unique_ptr<LauncherContent> _content;
    std::unique_ptr<LaunchedRun> _run;
};
DESCRIBED(Launcher)

} // namespace Roomfall

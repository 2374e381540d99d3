#include "TestScenes/TestScene.h"

#include "Input/Input.h"
#include "Preview/ViewPreview.h"
#include "Scene/Application.h"
#include "Shell/Dialogs/BackButtonHandler.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Startup/StartOption.h"
#include "Text/Format.h"

namespace Roomfall {

DESCRIBE(TestScene, BASE(Component))

namespace {

constexpr const char *TestScenesFolder = "Scenes/Tests", *GalleryName = "Gallery";

bool AnyKeyWentDown() {
    const Input& input = Input::Get();
    const auto isPress = [](const Typed& typed) {
        return typed.key != Key::None && typed.key != Key::Escape && !typed.isRepeated;
    };
    return std::ranges::any_of(input.GetTyped(), isPress) ||
           std::ranges::count(input.Touches(), TouchPhase::Began, &Touch::phase) > 0;
}

Async<> RunTestSceneAndQuit(Jub::DI::IScope& root, String name) {
    co_await TestScene::Run(root, name);
    Application::Get().Quit();
}

const StartOption testSceneOption("--test-scene",
    {.valueName = "NAME", .help = "open a scene of Content/Scenes/Tests instead", .instead = RunTestSceneAndQuit});

} // namespace

List<String> TestScene::FindNames() {
    List<String> names;
    for (const String& path : ContentFilesBelow(TestScenesFolder)) names.Add(path.Substring(path.LastIndexOf("/") + 1));
    names.Add(GalleryName);
    names.Add(LobbyName);
    names.AddRange(ViewPreview::FindViews("all"));
    return names;
}

Async<> TestScene::Run(Jub::DI::IScope& root, String name) {
    if (!FindNames().Contains(name)) throw FormatException(Format("There is no test scene named '{0}'.", name));
    Application& application = Application::Get();
    const Disposable noBackKey = root.Resolve<Kvd::Ibo::UI::Root::BackButtonHandler>()->DisableBackButton();
    std::optional<ViewPreview> preview;
    if (name.StartsWith("Views/")) {
        application.LoadScene("Scenes/Empty");
        preview.emplace().Show({name});
    } else {
        const char* const folder = name == GalleryName ? "Scenes" : name == LobbyName ? "Landing" : TestScenesFolder;
        application.LoadScene(Format("{0}/{1}", folder, name));
    }
    for (TestScene* scene : application.FindComponents<TestScene>()) {
        scene->_root = &root;
        scene->Begin();
    }
    do co_await application.NextFrame();
    while (!Input::Get().WentDown(Key::Escape));
    root.Resolve<Kvd::Ibo::UI::Root::IRootViewModel>()->CloseAllDialogs();
    preview.reset();
    application.LoadScene("Scenes/Empty");
    co_await application.NextFrame(); // the back key's handler must not see this Escape
}

void TestScene::Update() {
    if (_root && AnyKeyWentDown()) OnAnyKey();
}

} // namespace Roomfall

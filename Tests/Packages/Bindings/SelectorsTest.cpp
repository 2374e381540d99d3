#include "Bindings/ContentView.h"
#include "Bindings/ResourcesAssetProvider.h"
#include "Support/ExpectedLog.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

struct WindowViewModel {
    virtual ~WindowViewModel() = default;
    String place = "Shop";
};
DESCRIBED(WindowViewModel)
DESCRIBE(WindowViewModel, FIELDS(place))
struct ShopViewModel : WindowViewModel {};
DESCRIBED(ShopViewModel)
DESCRIBE(ShopViewModel, BASE(WindowViewModel))
struct MapViewModel : WindowViewModel {};
DESCRIBED(MapViewModel)
DESCRIBE(MapViewModel, BASE(WindowViewModel))

namespace {

struct SelectorsTest : ViewTest {
    SelectorsTest() {
        for (const char* name : {"Shop", "Map", "Window", "Other"}) Write(name, Format(R"({{ "name": "{0}" }})", name));
        Write("Views/Map", R"({ "name": "Map" })");
        Write("Windows", R"({ "defaultPrefab": "/Other", "map": [
            { "type": "ShopViewModel", "prefab": "/Shop" }, { "type": "WindowViewModel", "prefab": "/Window" } ] })");
    }

    // What is shown for it.
    template<class T> String Shown(const char* selector) {
        SceneObject& view =
            Show(Format(R"({{ "components": [ {{ "@type": "ContentView", "templateSelector": {0} }} ] }})", selector));
        view.GetComponent<ContentView>()->Show(std::make_shared<T>(), context);
        return view.Children().empty() ? "" : view.Children()[0]->name;
    }
};

} // namespace

TEST_F(SelectorsTest, ChooseTheTemplateOfAViewModel) {
    const char *byType = R"({ "@type": "TypeTemplateSelector", "map": "Windows", "overrides": [
                   { "type": "MapViewModel", "prefab": "/Map" } ] })",
               *byName = R"({ "@type": "LoadingAssetsTemplateSelector" })",
               *byPath = R"({ "@type": "PrefabPathTemplateSelector", "path": "place" })";
    EXPECT_EQ(Shown<ShopViewModel>(byType), "Shop");
    EXPECT_EQ(Shown<MapViewModel>(byType), "Map");
    EXPECT_EQ(Shown<WindowViewModel>(byType), "Window");
    EXPECT_EQ(Shown<Vector2>(byType), "Other");
    EXPECT_EQ(Shown<MapViewModel>("null"), "Map");
    EXPECT_EQ(Shown<MapViewModel>(byName), "Map");
    EXPECT_EQ(Shown<MapViewModel>(byPath), "Shop");
    EXPECT_TRUE(errors.empty());
}

TEST_F(SelectorsTest, AViewWaitsUntilItsPlaceIsActiveAndATemplateInItIsHidden) {
    SceneObject& view = Show(R"({ "active": false, "components": [ { "@type": "ContentView", "templateSelector":
        { "@type": "ViewTemplateSelector", "prefab": "Item" } } ], "children": [ { "name": "Item" } ] })");
    view.GetComponent<ContentView>()->Show(std::make_shared<MapViewModel>(), context);
    EXPECT_EQ(view.Children().size(), 1u);
    view.activeSelf(true);
    ASSERT_EQ(view.Children().size(), 2u);
    EXPECT_FALSE(view.Children()[0]->activeSelf());
    EXPECT_TRUE(view.Children()[1]->activeSelf());
}

TEST_F(SelectorsTest, AssetsAreFoundByPathsFromOutside) {
    const Tests::ExpectedLog log{"Asset not found"};
    Write("UI/Coin", "{}");
    Write("UI/Coin.b", "{}");
    ResourcesAssetProvider provider;
    const auto find = [&](const char* path) { return provider.Load<SceneObject>(path); };
    const Handle<SceneObject> coin = find("UI/Coin");
    EXPECT_TRUE(coin);
    for (const char* path : {"Assets/Resources/UI/Coin.prefab", "resources\\UI/Coin", "Resources/UI/Coin.json"})
        EXPECT_EQ(find(path), coin) << path;
    EXPECT_NE(find("Resources/UI/Coin.b.png"), coin);
    EXPECT_FALSE(find("MyResources/UI/Coin"));
    EXPECT_FALSE(find("Resources"));
    EXPECT_ANY_THROW(find("../UI/Coin"));
}

} // namespace Kvd::Mvvm

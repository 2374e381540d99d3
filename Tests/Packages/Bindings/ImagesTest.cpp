#include "Bindings/AsyncImage.h"
#include "Bindings/CanvasOrder.h"
#include "Bindings/IAssetProvider.h"
#include "Bindings/MvvmSettings.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

struct Ware {
    String icon = "Rope";
};
DESCRIBED(Ware)
DESCRIBE(Ware, FIELDS(icon))

namespace {

// Takes its time and cares for no cancellation.
struct SlowProvider : IAsyncAssetProvider {
    Async<void*> LoadAsync(const Type*, String path, CancellationToken) override {
        paths.Add(path);
        return loads.emplace_back().Task();
    }

    List<String> paths;
    std::vector<Completion<void*>> loads;
};

using ImagesTest = ViewTest;

} // namespace

TEST_F(ImagesTest, ShowTheSpriteOfTheLastPathOnceItIsLoaded) {
    const auto provider = std::make_shared<SlowProvider>();
    context.Register<IAsyncAssetProvider>(provider);
    Sprite fallback, rope, lamp;
    const auto settings = std::make_shared<MvvmSettings>();
    settings->fallbackSprite = &fallback;
    context.Register(settings);
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "Image" },
        { "@type": "AsyncImage" }, { "@type": "UIBindings", "bindings": [
            { "@type": "AsyncImageSpritePathBinding", "target": "", "path": "icon", "updateMode": "EveryUpdate" } ] } ] })");
    const auto& image = *view.GetComponent<Image>();
    const auto ware = std::make_shared<Ware>();
    BindingHandle bound = BindView(view, ware, context);
    ware->icon = "Lamp";
    bound.Update();
    EXPECT_EQ(String::Join(" ", provider->paths), "Rope Lamp");
    provider->loads[1].SetResult(&lamp);
    provider->loads[0].SetResult(&rope); // the binding no longer waits for it
    EXPECT_EQ(image.sprite().Get(), &lamp);

    ware->icon = "Salt";
    bound.Update();
    EXPECT_FALSE(image.sprite());
    provider->loads[2].SetResult(nullptr);
    EXPECT_EQ(image.sprite().Get(), &fallback);

    view.activeSelf(false);
    EXPECT_FALSE(image.sprite());
    view.activeSelf(true);
    view.activeSelf(false);
    provider->loads[3].SetResult(&rope);
    EXPECT_FALSE(image.sprite());
    bound.Dispose();
    EXPECT_EQ(view.GetComponent<AsyncImage>()->spritePath(), "");
    EXPECT_TRUE(errors.empty());
}

TEST_F(ImagesTest, AreDrawnAboveTheirSurroundings) {
    SceneObject& window = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "Canvas" } ],
        "children": [ { "name": "Hint", "components": [ { "@type": "RectTransform" },
            { "@type": "CanvasSortingOrderService", "canvasOrderingMode": "Delta" },
            { "@type": "CanvasOrderServiceOnBinding", "canvasOrderingMode": "Delta", "increaseOrderInLayerBy": 5,
              "transforms": ["Hint/Arrow"] } ], "children": [
                { "name": "Arrow", "components": [ { "@type": "RectTransform" } ] } ] } ] })");
    const SceneObject &hint = *window.FindChild("Hint"), &arrow = *hint.FindChild("Arrow");
    auto& outer = *window.GetComponent<Canvas>();
    outer.overridesSorting(true);
    outer.sortingOrder = 10;
    RunFrame();
    EXPECT_EQ(hint.GetComponent<Canvas>()->sortingOrder, 11);
    {
        const BindingHandle bound = BindView(hint, {}, context);
        EXPECT_EQ(arrow.GetComponent<Canvas>()->sortingOrder, 15);
        EXPECT_TRUE(arrow.GetComponent<Canvas>()->overridesSorting());
    }
    EXPECT_FALSE(arrow.GetComponent<Canvas>()->overridesSorting());

    auto& overrides = window.AddComponent<CanvasOverrides>();
    overrides.order(30);
    overrides.isOn(true);
    RunFrame();
    EXPECT_EQ(outer.sortingOrder, 10);
    overrides.order(40);
    EXPECT_EQ(outer.sortingOrder, 40);
    overrides.isOn(false);
    RunFrame();
    EXPECT_EQ(outer.sortingOrder, 10);
}

} // namespace Kvd::Mvvm

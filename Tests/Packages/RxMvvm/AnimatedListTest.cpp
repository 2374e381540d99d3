#include "RxMvvm/AnimatedList.h"

#include "RxMvvm/SelectionCollection.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

struct Wardrobe {
    ReactiveCollection<String> hats;
    Jub::RxMvvm::SelectionCollection<String> shown{hats};
};
DESCRIBED(Wardrobe)
DESCRIBE(Wardrobe, FIELDS(shown))

namespace {

struct AnimatedListTest : ViewTest {
    AnimatedListTest() {
        Write("Slide", R"({ "length": 1, "tracks": [ { "component": "RectTransform", "member": "anchoredPosition.x",
            "curve": { "keys": [[0, -500, 1000, 1000], [1, 500, 1000, 1000]] } } ] })");
        Write("Hat", R"({ "components": [ { "@type": "RectTransform" },
            { "@type": "Animation", "clip": "Slide", "playsAutomatically": false } ] })");
        for (int32_t i = 0; i < 10; i++) wardrobe->hats.Add("hat" + ToText(i));
    }

    Jub::RxMvvm::AnimatedList& Open(std::string_view settings) {
        SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "Image" },
            { "@type": "AnimatedList", )" +
                                 std::string(settings) + R"(,
              "itemTemplateSelector": { "@type": "ViewTemplateSelector", "prefab": "/Hat" } },
            { "@type": "UIBindings", "bindings": [
                { "@type": "AnimatedListItemsSourceBinding", "target": "", "path": "shown" },
                { "@type": "AnimatedListSelectedIndexBinding", "target": "", "path": "shown.selectionIndex" } ] } ],
            "children": [ { "name": "Bar", "components": [ { "@type": "RectTransform" }, { "@type": "Scrollbar" } ] } ] })");
        _bound = UpdateEveryFrame(BindView(view, wardrobe, context));
        RunFrame();
        return *view.GetComponent<Jub::RxMvvm::AnimatedList>();
    }
    int32_t Selected() const { return wardrobe->shown.selectionIndex().value(); }
    // The first and the last item that have a view.
    static std::pair<int32_t, int32_t> Window(const Jub::RxMvvm::AnimatedList& list) {
        std::pair<int32_t, int32_t> window{99, -1};
        for (int32_t i = 0; i < 20; i++)
            if (list.GetView(i)) window = {std::min(window.first, i), i};
        return window;
    }
    static float PlaceOf(const Jub::RxMvvm::AnimatedList& list, int32_t index) {
        return list.GetView(index)->GetComponent<RectTransform>()->anchoredPosition().x;
    }

    std::shared_ptr<Wardrobe> wardrobe = std::make_shared<Wardrobe>();

private:
    Disposable _bound;
};

} // namespace

TEST_F(AnimatedListTest, GlidesToWhatIsSelected) {
    const auto& list = Open(R"("sideItemsLimit": 2, "easeTime": 0.5)");
    EXPECT_EQ(Selected(), 0);
    EXPECT_EQ(Window(list), std::pair(0, 2));
    EXPECT_FLOAT_EQ(PlaceOf(list, 0), 0);
    EXPECT_FLOAT_EQ(PlaceOf(list, 2), 200);

    wardrobe->shown.selectionIndex().value(7);
    RunFrame();
    EXPECT_NEAR(list.position(), 6.8f, 0.21f);
    for (int i = 0; i < 4; i++) RunFrame();
    EXPECT_EQ(list.position(), 7);
    EXPECT_EQ(Selected(), 7);
    EXPECT_EQ(Window(list), std::pair(5, 9));
    EXPECT_FLOAT_EQ(PlaceOf(list, 5), -200);

    wardrobe->hats.RemoveAt(0);
    wardrobe->hats.RemoveAt(8);
    wardrobe->hats.RemoveAt(7);
    for (int i = 0; i < 5; i++) RunFrame();
    EXPECT_EQ(Selected(), 6);
    EXPECT_EQ(Window(list), std::pair(4, 6));
    wardrobe->hats.Clear();
    RunFrame();
    EXPECT_EQ(Selected(), -1);
    EXPECT_TRUE(errors.empty()) << errors[0].View();
}

TEST_F(AnimatedListTest, IsDraggedAndComesBack) {
    const auto& list = Open(R"("swipeDirection": [100, 0], "scrollbar": "Bar")");
    Press({500, 250});
    Move({600, 250});
    EXPECT_FLOAT_EQ(list.position(), -0.4f);
    EXPECT_EQ(Selected(), -1);
    Move({330, 250});
    EXPECT_NEAR(list.position(), 2.3f, 0.01f);
    Release();
    RunFrame();
    EXPECT_EQ(list.position(), 2);
    EXPECT_EQ(Selected(), 2);
    EXPECT_FLOAT_EQ(list.scrollbar->value(), 2 / 9.0f);
    Press({500, 250});
    Move({900, 250});
    EXPECT_FLOAT_EQ(list.position(), -0.4f);
    list.Object().activeSelf(false);
    Release();
    list.Object().activeSelf(true);
    list.scrollbar->value(1);
    EXPECT_EQ(Selected(), 9);
}

} // namespace Kvd::Mvvm

#include "Bindings/FormattedText.h"
#include "Bindings/ListView.h"
#include "Mvvm/ViewModelCollection.h"
#include "Pooling/GameObjectPool.h"
#include "Ui/Dropdown.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

struct Quest : IVersioned {
    explicit Quest(String title) : _title(std::move(title)) {}
    int32_t version() const override { return changes; }
    String title() const {
        if (onRead) std::exchange(onRead, nullptr)();
        return _title;
    }

    mutable std::function<void()> onRead; // once
    String _title;
    bool isChosen = false;
    int32_t changes = 0;
};
DESCRIBED(Quest)
DESCRIBE(Quest, BASE(IVersioned) PROPERTIES(title, isChosen))

struct QuestLog : IVersioned {
    int32_t version() const override { return changes; }

    List<std::shared_ptr<Quest>> quests;
    std::shared_ptr<Quest> current;
    int32_t selected = -1, target = -1, changes = 0;
    int32_t first = -1, last = -1, lastWhole = -1; // that are seen
};
DESCRIBED(QuestLog)
DESCRIBE(QuestLog, BASE(IVersioned) FIELDS(quests, current, selected, target, first, last, lastWhole))

namespace {

struct ListsTest : ViewTest {
    ListsTest() {
        Write("Quest",
            R"({ "name": "Quest", "components": [ { "@type": "RectTransform", "sizeDelta": { "x": 200, "y": 50 } },
            { "@type": "Image" }, { "@type": "UIBindings", "bindings": [
                { "@type": "TextBinding", "target": "Title", "path": "title" },
                { "@type": "ListViewItemIsSelectedBinding", "target": "", "path": "isChosen" } ] },
                { "@type": "ListViewItem" } ],
            "children": [ { "name": "Title", "components": [ { "@type": "RectTransform" }, { "@type": "Label" } ] } ]
        })");
        context.Register<Pooling::IGameObjectPool>(std::make_shared<Pooling::GameObjectPool>());
    }

    // A viewport of 200 by 200 in the middle of the screen.
    ListView& ShowList(const String& layout) {
        SceneObject& view = Show(Format(R"({{ "components": [ {{ "@type": "RectTransform" }}, {{ "@type": "UIBindings",
            "bindings": [
                {{ "@type": "ListViewItemsSourceBinding", "target": "List", "path": "quests" }},
                {{ "@type": "ListViewSelectedIndexBinding", "target": "List", "path": "selected" }},
                {{ "@type": "ListViewSelectedItemBinding", "target": "List", "path": "current" }},
                {{ "@type": "ListViewFirstVisibleIndex", "target": "List", "path": "first" }},
                {{ "@type": "ListViewLastVisibleIndex", "target": "List", "path": "last" }},
                {{ "@type": "ListViewLastVisibleInAreaIndex", "target": "List", "area": "List", "path": "lastWhole" }},
                {{ "@type": "ListViewScrollTargetBinding", "target": "List", "path": "target" }} ] }} ],
            "children": [ {{ "name": "List", "components": [
                {{ "@type": "RectTransform", "sizeDelta": {{ "x": 200, "y": 200 }} }},
                {{ "@type": "ScrollRect", "content": "List/Content", "horizontal": false }},
                {{ "@type": "ListView", "content": "List/Content", "scrollRect": "List", "layout": {0},
                   "itemTemplateSelector": {{ "@type": "ViewTemplateSelector", "prefab": "/Quest" }} }} ],
                "children": [ {{ "name": "Content", "components": [ {{ "@type": "RectTransform",
                    "anchorMin": {{ "x": 0, "y": 1 }}, "anchorMax": {{ "x": 1, "y": 1 }},
                    "pivot": {{ "x": 0.5, "y": 1 }}, "sizeDelta": {{ "x": 0, "y": 0 }} }} ] }} ] }} ] }})",
            layout));
        shown = UpdateEveryFrame(BindView(view, log, context));
        return *view.FindChild("List")->GetComponent<ListView>();
    }
    void Change() {
        log->changes++;
        RunFrame();
    }
    // The titles as they are seen from the top to the bottom.
    static String Titles(const ListView& list) {
        List<std::pair<float, String>> titles;
        for (const auto& view : list.content->Object().Children())
            if (view->IsActive())
                titles.Add({-view->GetComponent<RectTransform>()->RectIn(*list.content).YMax(),
                    view->FindChild("Title")->GetComponent<Label>()->text()});
        titles.Sort();
        List<String> texts;
        for (const auto& [place, title] : titles) texts.Add(title);
        return String::Join(" ", texts);
    }
    void Add(std::initializer_list<const char*> titles) {
        for (const char* title : titles) log->quests.Add(std::make_shared<Quest>(title));
    }

    std::shared_ptr<QuestLog> log = std::make_shared<QuestLog>();

    Disposable shown;
};

constexpr const char
    *Linear = R"({ "@type": "ListViewLinearLayout" })",
    *Grid = R"({ "@type": "ListViewGridLayout", "direction": "Vertical", "cellSize": { "x": 100, "y": 50 } })";

} // namespace

TEST_F(ListsTest, OnlyWhatIsSeenHasAViewAndStaysWhileTheRestChanges) {
    Add({"A", "B", "C", "D", "E", "F"});
    const ListView& list = ShowList(Linear);
    EXPECT_EQ(Titles(list), "A B C D");
    EXPECT_EQ(list.content->Size(), Vector2(200, 300));

    const SceneObject* c = list.GetView(2);
    log->quests.RemoveAt(0);
    log->quests.Insert(1, std::make_shared<Quest>("X"));
    log->quests[0]->_title = "B2";
    log->quests[0]->changes++;
    Change();
    EXPECT_EQ(Titles(list), "B2 X C D");
    EXPECT_EQ(list.GetView(2), c);

    log->quests.Clear();
    Change();
    EXPECT_EQ(Titles(list), "");
    EXPECT_TRUE(errors.empty());
}

TEST_F(ListsTest, TheSelectionFollowsItsItemAndTheViewModel) {
    Add({"A", "B", "C", "D"});
    const ListView& list = ShowList(Linear);
    RunFrame();
    Click({500, 275}); // B
    EXPECT_EQ(log->selected, 1);
    log->quests.RemoveAt(0);
    log->quests.Insert(1, std::make_shared<Quest>("X"));
    Change();
    EXPECT_EQ(log->selected, 0);
    EXPECT_TRUE(list.GetView(0)->GetComponent<ListViewItem>()->isSelected());
    log->selected = 3;
    Change();
    EXPECT_FALSE(list.GetView(0)->GetComponent<ListViewItem>()->isSelected());
    log->quests.RemoveAt(3); // the new last one takes its place
    Change();
    EXPECT_EQ(log->selected, 2);
}

TEST_F(ListsTest, APressIsNotForTheItemThatTakesTheView) {
    Add({"A", "B", "C"});
    const ListView& list = ShowList(Linear);
    RunFrame();
    const SceneObject* view = list.GetView(1);
    Press({500, 275}); // B
    log->quests.RemoveAt(1);
    log->quests.Insert(1, std::make_shared<Quest>("X"));
    Change();
    ASSERT_EQ(list.GetView(1), view);
    Release();
    EXPECT_EQ(log->selected, -1);
    Click({500, 275});
    EXPECT_EQ(log->selected, 1);
}

TEST_F(ListsTest, TheViewModelKnowsWhatIsSelectedAndSeen) {
    Add({"A", "B", "C", "D", "E", "F"});
    const ListView& list = ShowList(R"({ "@type": "ListViewLinearLayout", "spacing": 10 })");
    RunFrame();
    RunFrame();
    EXPECT_EQ(log->first, 0);
    EXPECT_EQ(log->last, 3);
    EXPECT_EQ(log->lastWhole, 2);

    log->quests[1]->isChosen = true;
    log->quests[1]->changes++;
    RunFrame();
    EXPECT_EQ(log->selected, 1);
    EXPECT_EQ(log->current, log->quests[1]);
    log->current = log->quests[2];
    Change();
    EXPECT_EQ(log->selected, 2);
    EXPECT_FALSE(log->quests[1]->isChosen);
    EXPECT_TRUE(log->quests[2]->isChosen);
    log->current = nullptr;
    Change();
    EXPECT_EQ(list.selectedIndex(), -1);
    EXPECT_TRUE(errors.empty());
}

TEST_F(ListsTest, GoesOnWhileItsItemsCannotBeRead) {
    struct Source {
        bool isBroken = true;
        List<std::shared_ptr<Quest>> quests;
    } source;
    const auto quests = ViewModelCollection<std::shared_ptr<Quest>>::Create([&]() -> auto& {
        if (source.isBroken) throw InvalidOperationException("no quests");
        return source.quests;
    });
    for (const char* title : {"A", "B", "C", "D", "E", "F"}) source.quests.Add(std::make_shared<Quest>(title));
    ListView& list = ShowList(Linear);
    EXPECT_THROW(list.Show(quests, &context), InvalidOperationException);
    source.isBroken = false;
    list.UpdateSubviews();
    RunFrame();
    EXPECT_EQ(Titles(list), "A B C D");

    source.isBroken = true;
    source.quests[2]->_title = "C2";
    source.quests[2]->changes++;
    EXPECT_THROW(list.UpdateSubviews(), InvalidOperationException);
    list.EnsureVisible(5, true);
    EXPECT_EQ(Titles(list), "C2 D E F");
    EXPECT_TRUE(errors.empty());
}

// While a view asks its item for something, the item does this.
struct Deed {
    const char* name;
    void (*act)(ListsTest& test, ListView& list);
};
const Deed deeds[] = {
    {"Unbind", [](ListsTest& test, ListView&) { test.shown.Dispose(); }},
    {"Clear",
        [](ListsTest& test, ListView& list) {
    test.log->quests.Clear();
    test.log->changes++;
    list.UpdateSubviews();
}},
    {"Replace",
        [](ListsTest& test, ListView& list) {
    test.log->quests.RemoveAt(0);
    test.Add({"X", "Y"});
    test.log->changes++;
    list.UpdateSubviews();
}},
    {"Select", [](ListsTest&, ListView& list) { list.selectedIndex(2); }},
    {"Scroll", [](ListsTest&, ListView& list) { list.EnsureVisible(5, true); }},
    {"Hide", [](ListsTest&, ListView& list) { list.Object().activeSelf(false); }},
    {"DestroyViews", [](ListsTest&, ListView& list) { list.content->Object().Children()[0]->DestroyNow(); }},
    {"DestroyList", [](ListsTest&, ListView& list) { list.Object().DestroyNow(); }},
    {"DestroyAll", [](ListsTest& test, ListView&) { test.screen.DestroyNow(); }},
    {"Fail", [](ListsTest&, ListView&) { throw InvalidOperationException("no title"); }},
};

struct HeedlessItemsTest : ListsTest, testing::WithParamInterface<std::tuple<Deed, bool>> {};

TEST_P(HeedlessItemsTest, DoTheListNoHarm) {
    const auto& [deed, isShown] = GetParam();
    Add({"A", "B", "C", "D", "E", "F"});
    const std::shared_ptr<Quest> quest = log->quests[1];
    const auto act = [this, &deed = deed] { deed.act(*this, *application.FindComponents<ListView>(true)[0]); };
    if (!isShown) quest->onRead = act;
    Handle<ListView> list;
    try {
        list = &ShowList(Linear);
    } catch (const BindingException&) { // the rest of the view has nothing to bind any more
        return;
    }
    RunFrame();
    if (isShown) quest->onRead = act;
    quest->changes++;
    for (int i = 0; i < 3; i++) Change();
    EXPECT_FALSE(quest->onRead);
    if (!list || !list->IsActive() || !list->itemsSource()) return;
    List<String> expected;
    for (int32_t i = list->firstVisibleIndex(); i >= 0 && i <= list->lastVisibleIndex(); i++)
        if (list->GetView(i)) expected.Add(log->quests[i]->_title);
    EXPECT_EQ(Titles(*list), String::Join(" ", expected));
    EXPECT_LE(errors.size(), 1u) << errors.back().View();
}

INSTANTIATE_TEST_SUITE_P(
    , HeedlessItemsTest, testing::Combine(testing::ValuesIn(deeds), testing::Bool()), [](const auto& info) {
        return std::string(std::get<0>(info.param).name) + (std::get<1>(info.param) ? "Later" : "AtFirst");
    });

TEST_F(ListsTest, ItemsAreFirstDrawnWhereTheyStay) {
    Add({"A"});
    SceneObject& view = Show(R"({ "components": [
            { "@type": "RectTransform", "sizeDelta": { "x": 600, "y": 200 } },
            { "@type": "VerticalLayoutGroup", "stretchesChildren": true }, { "@type": "UIBindings", "bindings": [
                { "@type": "ListViewItemsSourceBinding", "target": "List", "path": "quests" } ] } ],
        "children": [ { "name": "List", "components": [ { "@type": "RectTransform" }, { "@type": "ListView",
            "layout": { "@type": "ListViewLinearLayout", "crossAxisAlignment": "End" },
            "itemTemplateSelector": { "@type": "ViewTemplateSelector", "prefab": "/Quest" } } ] } ] })");
    shown = UpdateEveryFrame(BindView(view, log, context));
    for (int i = 0; i < 2; i++) {
        RunFrame();
        ASSERT_FALSE(ui.Draws().empty());
        EXPECT_EQ(ui.Draws()[0].area.XMax(), 800);
    }
    EXPECT_TRUE(errors.empty()) << errors[0].View();
}

TEST_F(ListsTest, ScrollsToAnItemUntilThePlayerScrolls) {
    for (int i = 0; i < 1000; i++) Add({ToText(i).CString()});
    log->target = 500;
    ListView& list = ShowList(Linear);
    RunFrame();
    EXPECT_EQ(Titles(list), "500 501 502 503");
    log->target = 504;
    Change();
    EXPECT_NE(Titles(list), "504 505 506 507"); // that takes a while
    log->quests.RemoveAt(503);
    Change();
    list.Object().activeSelf(false);
    for (int i = 0; i < 10; i++) RunFrame();
    list.Object().activeSelf(true);
    RunFrame();
    EXPECT_NE(Titles(list), "504 505 506 507"); // nor does a list jump that was hidden meanwhile
    for (int i = 0; i < 10; i++) RunFrame();
    EXPECT_EQ(Titles(list), "504 505 506 507");

    Press({500, 250});
    Move({500, 200});
    Move({500, 150});
    Release();
    EXPECT_EQ(log->target, -1);

    list.EnsureVisible(5000);
    list.EnsureVisible(998);
    log->quests.Clear();
    Change();
    RunFrame();
    EXPECT_TRUE(list.scrollRect->enabled());
    EXPECT_TRUE(errors.empty());
}

TEST_F(ListsTest, CanBeDraggedByAnItemAtItsEdge) {
    Write("Quest", R"({ "size": [200, 60], "components": [ "Image", "Button", "ListViewItem" ] })");
    Add({"A", "B", "C", "D", "E", "F"});
    const ListView& list = ShowList(Linear);
    RunFrame();
    Press({500, 155}); // D
    Move({500, 165});
    Move({500, 225});
    EXPECT_NEAR(list.content->anchoredPosition().y, 60, 0.1);
    Release();
    list.scrollRect->normalizedPosition({0, 1});
    RunFrame();
    Click({500, 155});
    for (int i = 0; i < 10; i++) RunFrame();
    EXPECT_NEAR(list.content->anchoredPosition().y, 40, 0.1) << "the click brings all of it into view";
}

TEST_F(ListsTest, OtherItemsAreShownFromTheirOwnPlaceAtOnce) {
    Add({"A", "B", "C", "D", "E", "F", "G", "H"});
    const ListView& list = ShowList(Linear);
    log->quests.Clear();
    Add({"K", "L", "M", "N", "O", "P", "Q", "R"});
    log->target = 4;
    Change();
    EXPECT_EQ(Titles(list), "O P Q R");

    log->quests.Clear();
    Add({"S", "T", "U", "V", "W"});
    Change();
    EXPECT_EQ(Titles(list), "T U V W");
    log->quests.Clear();
    Add({"A", "B", "C", "D", "E", "F", "G", "H"});
    Change();
    EXPECT_EQ(Titles(list), "E F G H");
}

TEST_F(ListsTest, AShortListStaysWhereItRestsWhenItScrolls) {
    Add({"a", "b"});
    ListView& list = ShowList(Linear);
    list.content->pivot({0.5f, 0.5f});
    for (int i = 0; i < 20; i++) RunFrame();
    const float place = list.content->anchoredPosition().y;
    list.FocusAtIndex(1, {}, true);
    EXPECT_NEAR(list.content->anchoredPosition().y, place, 0.01);
}

TEST_F(ListsTest, AGridFillsLines) {
    for (int i = 0; i < 11; i++) Add({ToText(i).CString()});
    const ListView& list = ShowList(Grid);
    EXPECT_EQ(list.content->Size(), Vector2(200, 300));
    EXPECT_EQ(Titles(list), "0 1 2 3 4 5 6 7");
    EXPECT_EQ(list.GetView(3)->GetComponent<RectTransform>()->RectIn(*list.content), Rect(0, -100, 100, 50));
    EXPECT_EQ(list.layout->GetNeighbourIndex(MoveDirection::Down, 2), 4);
    EXPECT_EQ(list.layout->GetNeighbourIndex(MoveDirection::Right, 3), 3);
    EXPECT_EQ(list.layout->GetNeighbourIndex(MoveDirection::Down, 9), 9);
}

TEST_F(ListsTest, AContentViewShowsWhateverIsThere) {
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" },
        { "@type": "ContentView", "templateSelector": { "@type": "StringTemplateSelector", "selectorPath": "title",
            "templates": [ { "value": "A", "prefab": "/Quest" } ] } },
        { "@type": "UIBindings", "bindings": [
            { "@type": "ContentViewDataBinding", "target": "", "path": "current" },
            { "@type": "GameObjectSubViewBinding", "target": "Sub", "path": "current" } ] } ],
        "children": [ { "name": "Sub", "components": [ { "@type": "RectTransform" }, { "@type": "Label" },
            { "@type": "UIBindings", "bindings": [
                { "@type": "TextBinding", "target": "Sub", "path": "title" } ] } ] } ] })");
    const Disposable shown = UpdateEveryFrame(BindView(view, log, context));
    const SceneObject& sub = *view.FindChild("Sub");
    EXPECT_FALSE(sub.IsActive());
    log->current = std::make_shared<Quest>("A");
    Change();
    EXPECT_EQ(view.FindChild("Quest/Title")->GetComponent<Label>()->text(), "A");
    EXPECT_EQ(sub.GetComponent<Label>()->text(), "A");
    log->current = std::make_shared<Quest>("B");
    Change();
    EXPECT_EQ(view.Children().size(), 1u);
    EXPECT_EQ(sub.GetComponent<Label>()->text(), "B");
    EXPECT_TRUE(errors.empty());
}

TEST_F(ListsTest, APatternNamesTheTemplateForThisPlace) {
    Write("SmallQuest", R"({ "name": "SmallQuest", "components": [ { "@type": "RectTransform" } ] })");
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" },
        { "@type": "ContentView", "templateSelector": {
            "@type": "NameFormatTemplateSelector", "format": "Small{name}" } },
        { "@type": "UIBindings", "bindings": [
            { "@type": "ContentViewDataBinding", "target": "", "path": "current" } ] } ] })");
    log->current = std::make_shared<Quest>("A");
    const Disposable shown = UpdateEveryFrame(BindView(view, log, context));
    RunFrame();
    EXPECT_TRUE(view.FindChild("SmallQuest"));
    EXPECT_TRUE(errors.empty());
}

TEST_F(ListsTest, ADropDownKeepsItsChoiceWhileOptionsComeAndGo) {
    Add({"A", "B"});
    log->selected = 1;
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "Dropdown" },
        { "@type": "UIBindings", "bindings": [
            { "@type": "DropdownOptionsBinding", "target": "", "path": "quests", "textPath": "title" },
            { "@type": "DropdownValueBinding", "target": "", "path": "selected" } ] } ] })");
    auto& dropdown = *view.GetComponent<Dropdown>();
    const Disposable shown = UpdateEveryFrame(BindView(view, log, context));
    const auto options = [&] {
        List<String> texts;
        for (const DropdownOption& option : dropdown.options()) texts.Add(option.text);
        return String::Join(" ", texts);
    };
    EXPECT_EQ(options(), "A B");
    EXPECT_EQ(dropdown.value(), 1);

    log->quests.Insert(0, std::make_shared<Quest>("X"));
    Change();
    EXPECT_EQ(options(), "X A B");
    EXPECT_EQ(log->selected, 2);
    dropdown.value(0);
    EXPECT_EQ(log->selected, 0);
    log->quests[1]->_title = "Y";
    log->quests[1]->changes++;
    RunFrame();
    EXPECT_EQ(options(), "X Y B");
}

TEST_F(ListsTest, ATextHasValuesInIt) {
    log->current = std::make_shared<Quest>("Hunt");
    log->selected = 1234;
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "Label" },
        { "@type": "UIBindings", "bindings": [ { "@type": "TextFormattedTextBinding", "target": "",
            "formatString": "\\{{name}} {selected:N0}", "placeholders": [
                { "placeholder": "name", "path": "current.title" } ] } ] } ] })");
    const Disposable shown = UpdateEveryFrame(BindView(view, log, context));
    const auto& label = *view.GetComponent<Label>();
    EXPECT_EQ(label.text(), "{Hunt} 1,234");
    log->selected = 5;
    Change();
    EXPECT_EQ(label.text(), "{Hunt} 5");

    for (const char* faulty : {"{selected", "{selected{name}}", "{nothing}"})
        EXPECT_ANY_THROW(FormattedText(faulty, {}, log, context)) << faulty;
}

} // namespace Kvd::Mvvm

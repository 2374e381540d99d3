#include "Bindings/ListView.h"
#include "RxMvvm/SelectionCollection.h"
#include "RxMvvm/TypedBinder.h"
#include "RxMvvm/View.h"
#include "Ui/Button.h"
#include "Ui/Label.h"
#include "Ui/Slider.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

class IShopViewModel {
public:
    virtual ~IShopViewModel() = default;

    virtual const ReactiveProperty<String>& owner() const = 0;
    virtual const ReactiveProperty<float>& offer() const = 0;
    virtual const ReadOnlyReactiveProperty<int32_t>& total() const = 0;
    virtual const ReactiveCommand<>& buy() const = 0;
    virtual const Jub::RxMvvm::SelectionCollection<String>& wares() const = 0;
};
DESCRIBED(IShopViewModel)
DESCRIBE(IShopViewModel, PROPERTIES(owner, offer, total, buy, wares))

struct HintViewModel {
    ReactiveProperty<String> text{"Look behind you"};
};
DESCRIBED(HintViewModel)
DESCRIBE(HintViewModel, FIELDS(text))

struct HintView final : Jub::RxMvvm::View<HintViewModel> {
    void OnBind(std::shared_ptr<HintViewModel> hint, const BindingContext&, CompositeDisposable& container) override {
        hint->text.Subscribe([this](const String& text) { Object().name = text; }).AddTo(container);
    }
};
DESCRIBED(HintView)
DESCRIBE(HintView, BASE(Component))

namespace {

struct Shop final : IShopViewModel {
    const ReactiveProperty<String>& owner() const override { return _owner; }
    const ReactiveProperty<float>& offer() const override { return _offer; }
    const ReadOnlyReactiveProperty<int32_t>& total() const override { return _total; }
    const ReactiveCommand<>& buy() const override { return _buy; }
    const Jub::RxMvvm::SelectionCollection<String>& wares() const override { return _wares; }

    ReactiveProperty<String> _owner{"Ida"};
    ReactiveProperty<float> _offer{20};
    ReadOnlyReactiveProperty<int32_t> _total{_offer.Select([](float offer) { return int32_t(offer) * 2; })};
    ReactiveCommand<> _buy{_offer.Select([](float offer) { return offer >= 50; })};
    ReactiveCollection<String> _stock;
    Jub::RxMvvm::SelectionCollection<String> _wares{_stock};
};

struct ReactiveViewTest : ViewTest {
    std::shared_ptr<Shop> shop = std::make_shared<Shop>();
};

} // namespace

TEST_F(ReactiveViewTest, ControlsFollowStreamsAndWriteBack) {
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "UIBindings",
        "typeHint": "IShopViewModel", "bindings": [
            { "@type": "TextBinding", "target": "Owner", "path": "owner" },
            { "@type": "TextFormattedTextBinding", "target": "Total", "formatString": "{total} coins" },
            { "@type": "SliderValueBinding", "target": "Offer", "path": "offer" },
            { "@type": "ButtonCommandBinding", "target": "Buy", "path": "buy", "multiTouchSupport": true } ] } ],
        "children": [
            { "name": "Owner", "components": [ { "@type": "RectTransform" }, { "@type": "Label" } ] },
            { "name": "Total", "components": [ { "@type": "RectTransform" }, { "@type": "Label" } ] },
            { "name": "Offer", "components": [ { "@type": "RectTransform" }, { "@type": "Slider", "maxValue": 100 } ] },
            { "name": "Buy", "components": [ { "@type": "RectTransform" }, { "@type": "Image" }, { "@type": "Button" } ] }
        ] })");
    int32_t sales = 0;
    const Disposable selling = shop->_buy.Subscribe([&] { sales++; });
    const Disposable shown = UpdateEveryFrame(BindView(view, std::shared_ptr<IShopViewModel>(shop), context));
    const auto text = [&](const char* name) { return view.FindChild(name)->GetComponent<Label>()->text(); };
    EXPECT_EQ(text("Owner"), "Ida");
    EXPECT_EQ(text("Total"), "40 coins");
    RunFrame();
    Click({500, 250});
    EXPECT_EQ(sales, 0);

    shop->_owner.value("Eve");
    view.FindChild("Offer")->GetComponent<Slider>()->value(60);
    EXPECT_EQ(shop->_offer.value(), 60);
    RunFrame();
    EXPECT_EQ(text("Owner"), "Eve");
    EXPECT_EQ(text("Total"), "120 coins");
    Click({500, 250});
    EXPECT_EQ(sales, 1);
    EXPECT_TRUE(errors.empty()) << errors[0].View();
}

TEST_F(ReactiveViewTest, ListsShowWhatComesAndGoes) {
    Write("Ware", R"({ "components": [ { "@type": "RectTransform" }, { "@type": "Label" }, { "@type": "UIBindings",
        "bindings": [ { "@type": "TextBinding", "target": "" } ] } ] })");
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" },
        { "@type": "ListView", "itemTemplateSelector": { "@type": "ViewTemplateSelector", "prefab": "/Ware" } },
        { "@type": "UIBindings", "bindings": [
            { "@type": "ListViewItemsSourceBinding", "target": "", "path": "wares" },
            { "@type": "ListViewSelectedIndexBinding", "target": "", "path": "wares.selectionIndex" } ] } ] })");
    const Disposable shown = UpdateEveryFrame(BindView(view, std::shared_ptr<IShopViewModel>(shop), context));
    const auto& list = *view.GetComponent<ListView>();
    const auto shownWares = [&] {
        String texts = "";
        for (const auto& child : view.Children()) texts = texts + child->GetComponent<Label>()->text() + " ";
        return texts;
    };
    shop->_wares.selectionIndex().value(2); // before there is such an item
    RunFrame();
    for (const char* ware : {"rope", "lamp", "salt"}) shop->_stock.Add(ware);
    RunFrame();
    EXPECT_EQ(shownWares(), "rope lamp salt ");
    const SceneObject* salt = list.GetView(2);

    shop->_stock.RemoveAt(0);
    shop->_stock.Replace(0, "oil");
    RunFrame();
    EXPECT_EQ(shownWares(), "oil salt ");
    EXPECT_EQ(list.GetView(1), salt);
    EXPECT_EQ(list.selectedIndex(), 1);
    EXPECT_EQ(shop->_wares.selectionIndex().value(), 1);
    shop->_stock.Clear();
    RunFrame();
    EXPECT_EQ(shownWares(), "");
    EXPECT_TRUE(errors.empty()) << errors[0].View();
}

TEST_F(ReactiveViewTest, AViewModelIsShownByTheTemplateWithItsName) {
    Write("Views/Hint", R"({ "components": [ { "@type": "RectTransform" }, { "@type": "HintView" } ] })");
    const Jub::RxMvvm::TypedBinder binder(std::make_shared<BindingContext>());
    const auto hint = std::make_shared<HintViewModel>();
    auto view = binder.CreateChild(hint, screen);
    const Handle<SceneObject> object = &view->gameObject();
    EXPECT_EQ(object->Parent(), &screen);
    EXPECT_EQ(object->name, "Look behind you");
    int32_t suppressed = 0;
    const Disposable listening = binder.suppressedErrors().Subscribe([&] { suppressed++; });
    EXPECT_TRUE(binder.CreateChild(std::make_shared<int32_t>(1), screen, object)); // this view shows no numbers
    EXPECT_EQ(suppressed, 1);
    hint->text.value("Gone");
    view = nullptr;
    hint->text.value("Nobody sees it");
    EXPECT_EQ(object->name, "Gone");
    EXPECT_FALSE(object->IsActive());
}

} // namespace Kvd::Mvvm

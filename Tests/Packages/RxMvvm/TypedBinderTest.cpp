#include "RxMvvm/TypedBinder.h"

#include "Bindings/ListView.h"
#include "UiSupport/ViewTest.h"

namespace Jub::RxMvvm {

namespace {

struct TwoLanguages final : ILocalization {
    const Kvd::Localization::Locale& locale() const override { return english; }
    Observable<> stringsChanged() const override { return changed; }
    String TryGetString(const LocalizedStringId& id) const override {
        if (id == LocalizedStringId("found")) return isGerman ? "{count:N0} mal {what}" : "{count:N0} of {what}";
        return id == LocalizedStringId("key") ? String(isGerman ? "Taste" : "Key") : String();
    }
    void Switch() {
        isGerman = true;
        changed.OnNext();
    }

    Kvd::Localization::Locale english{"en"};
    Subject<> changed;
    bool isGerman = false;
};

struct TypedBinderTest : Kvd::Mvvm::ViewTest {
    TypedBinderTest() { services->Register<ILocalization>(texts); }
    template<class T> T* AddControl() {
        SceneObject& object = screen.AddChild("Control");
        object.AddComponent<RectTransform>();
        return &object.AddComponent<T>();
    }

    std::shared_ptr<TwoLanguages> texts = std::make_shared<TwoLanguages>();
    std::shared_ptr<Kvd::Mvvm::BindingContext> services = std::make_shared<Kvd::Mvvm::BindingContext>();
    TypedBinder binder{services};
    CompositeDisposable container;
};

} // namespace

TEST_F(TypedBinderTest, AControlKeepsItsLastStateAfterTheBinding) {
    SceneObject& object = screen.AddChild("Badge");
    const ReactiveProperty<std::optional<int32_t>> count;
    binder.BindActivityToObservable(count, [](const String& text) { return text == "2"; }, &object, container);
    EXPECT_FALSE(object.activeSelf());
    count.value(2);
    Texture photo("Photo", 4, 4);
    Image* image = AddControl<Image>();
    binder.BindImageObservableTexture(Observable<Handle<Texture>>::Return(&photo), image, container);
    container.Dispose();
    count.value(3);
    EXPECT_TRUE(object.activeSelf());
    EXPECT_TRUE(image->sprite());
    EXPECT_THROW(binder.BindActivityToObservableBool(Observable<bool>::Return(true), nullptr, false, container),
        ArgumentNullException);
}

TEST_F(TypedBinderTest, ErrorsAreSuppressedOnlyWhileSomebodyListens) {
    Button* button = AddControl<Button>();
    binder.BindButtonToAction([] { throw InvalidOperationException("No."); }, button, container);
    int32_t suppressed = 0;
    Disposable listening = binder.suppressedErrors().Subscribe([&] { suppressed++; });
    button->clicked.OnNext();
    button->clicked.OnNext();
    EXPECT_EQ(suppressed, 2);
    listening.Dispose();
    EXPECT_THROW(button->clicked.OnNext(), InvalidOperationException);
}

TEST_F(TypedBinderTest, AButtonIsInteractableWhileItsCommandCanRun) {
    Button* button = AddControl<Button>();
    const ReactiveProperty<bool> isAllowed{false};
    const ReactiveCommand<> command(isAllowed);
    int32_t runs = 0;
    container.Add(command.Subscribe([&] { runs++; }));
    binder.BindButtonToReactiveCommand(command, button, container);
    EXPECT_FALSE(button->interactable());
    isAllowed.value(true);
    EXPECT_TRUE(button->interactable());
    button->clicked.OnNext();
    EXPECT_EQ(runs, 1);
    binder.BindButtonToActionMouseDown([] {}, button, container);
    EXPECT_FALSE(button->Object().GetComponent<IDragHandler>()); // or a list around it would not be scrolled
}

TEST_F(TypedBinderTest, AFormatAndItsArgumentsFollowTheLanguage) {
    Label *label = AddControl<Label>(), *waiting = AddControl<Label>();
    waiting->text("Untouched");
    EXPECT_THROW(binder.BindTextFormat(waiting, "{count} left").WithArg("cuont", 3), ArgumentOutOfRangeException);
    binder.BindLocalizedTextDynamic(Subject<LocalizedStringId>(), waiting, container);
    const ReactiveProperty<std::optional<int32_t>> count{1200};
    const auto format =
        binder.BindLocalizedTextStaticFormat(label, "found", container).WithObservableArg("count", count, container);
    EXPECT_EQ(label->text(), "1,200 of ");
    format.WithLocalizedArg("what", "key");
    count.value(3);
    EXPECT_EQ(label->text(), "3 of Key");
    texts->Switch();
    EXPECT_EQ(label->text(), "3 mal Taste");
    EXPECT_EQ(waiting->text(), "Untouched");
}

TEST_F(TypedBinderTest, ADropdownFollowsItsCollectionAndWritesTheChoiceBack) {
    Dropdown* dropdown = AddControl<Dropdown>();
    ReactiveCollection<LocalizedStringId> ids;
    ids.Add("key");
    const SelectionCollection<LocalizedStringId> choices(ids);
    choices.selectionIndex().value(1);
    binder.BindSdfDropdownToLsidsCollection(choices, dropdown, container);
    ids.Add("unknown");
    EXPECT_EQ(dropdown->value(), 1);
    dropdown->value(0);
    texts->Switch();
    ASSERT_EQ(dropdown->options().Count(), 2);
    EXPECT_EQ(dropdown->options()[0].text, "Taste");
    EXPECT_EQ(dropdown->options()[1].text, "unknown");
    EXPECT_EQ(choices.selectionIndex().value(), 0);
}

TEST_F(TypedBinderTest, OneCopyOfAPrototypeServesAllViewModels) {
    SceneObject &prototype = screen.AddChild("Prototype"), &parent = screen.AddChild("Parent");
    const ReactiveProperty<std::shared_ptr<int32_t>> viewModel;
    binder.BindPrototypedChildToObservable(TypedBinder::Sources(viewModel), &prototype, &parent, container);
    EXPECT_TRUE(parent.Children().empty());
    viewModel.value(std::make_shared<int32_t>(1));
    viewModel.value(nullptr);
    EXPECT_FALSE(parent.Children()[0]->activeSelf());
    viewModel.value(std::make_shared<int32_t>(2));
    ASSERT_EQ(parent.Children().size(), 1u);
    EXPECT_TRUE(parent.Children()[0]->activeSelf());
    container.Dispose();
    RunFrame();
    EXPECT_TRUE(parent.Children().empty());
}

TEST_F(TypedBinderTest, AnAdoptedObjectGoesWithItsView) {
    const Handle<SceneObject> object = &screen.AddChild("Adopted");
    auto view = binder.CreateFromExisting(Kvd::Mvvm::BindingSource(std::make_shared<int32_t>(1)), *object);
    RunFrame();
    EXPECT_EQ(&view->gameObject(), object.Get());
    view.reset();
    RunFrame();
    EXPECT_FALSE(object);
}

TEST_F(TypedBinderTest, AnAbsentViewModelHidesItsGroupButLeavesItsBlocking) {
    CanvasGroup* group = AddControl<CanvasGroup>();
    binder.BindSubviewCanvasGroupToProperty({}, group, container);
    EXPECT_EQ(group->alpha(), 0);
    EXPECT_FALSE(group->interactable());
    EXPECT_TRUE(group->blocksPointer);
}

TEST_F(TypedBinderTest, AListFollowsItsCollectionAndBothShareTheSelection) {
    auto* list = AddControl<Kvd::Mvvm::ListView>();
    SceneObject& prototype = AddControl<Kvd::Mvvm::ListViewItem>()->Object();
    const auto shown = [&] { return list->Object().GetComponentsInChildren<Kvd::Mvvm::ListViewItem>().size(); };
    ReactiveCollection<std::shared_ptr<int32_t>> items;
    for (int32_t i = 0; i < 3; i++) items.Add(std::make_shared<int32_t>(i));
    const SelectionCollection<std::shared_ptr<int32_t>> choices(items);
    choices.selectionIndex().value(2);

    binder.BindSelectionCollection(choices, list, &prototype, container);
    RunFrame();
    EXPECT_FALSE(prototype.activeSelf());
    EXPECT_EQ(list->selectedIndex(), 2);
    list->selectedIndex(0);
    EXPECT_EQ(choices.selectionIndex().value(), 0);
    items.Add(std::make_shared<int32_t>(3));
    RunFrame();
    EXPECT_EQ(shown(), 4u);
    container.Dispose();
    EXPECT_EQ(shown(), 0u);
}

} // namespace Jub::RxMvvm

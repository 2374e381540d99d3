#include "Animation/Animator.h"
#include "Bindings/PointerSounds.h"
#include "Ui/Button.h"
#include "Ui/InputField.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

enum class Mood : int32_t { Calm, Angry };
DESCRIBED(Mood)
DESCRIBE(Mood, VALUES(Calm, Angry))

struct Guest {
    void Rename(const String& wanted) { name = wanted; }
    void Leave() { isGone = true; }

    String name = "Nobody";
    Mood mood = Mood::Angry;
    int32_t steps = 3;
    bool isGone = false;
};
DESCRIBED(Guest)
DESCRIBE(Guest, FIELDS(name, mood, steps) ACTIONS(Rename, Leave))

struct Wallet : IVersioned {
    int32_t version() const override { return changes; }

    int32_t coins = 5, changes = 0;
};
DESCRIBED(Wallet)
DESCRIBE(Wallet, BASE(IVersioned) FIELDS(coins))

struct Sparkle : Component {
    void Burst() { bursts++; }

    int32_t bursts = 0;
};
DESCRIBED(Sparkle)
DESCRIBE(Sparkle, BASE(Component) ACTIONS(Burst))

using EffectsTest = ViewTest;

TEST_F(EffectsTest, ATriggerTellsOfChangesOnly) {
    SceneObject& view = Show(R"({ "components": [ { "@type": "Sparkle" }, { "@type": "UIBindings", "bindings": [
        { "@type": "DataTriggerEngineEvent", "path": "coins",
          "onTrigger": { "calls": [ { "target": "", "action": "Burst" } ] } } ] } ] })");
    const auto wallet = std::make_shared<Wallet>();
    const BindingHandle bound = BindView(view, wallet, context);
    for (const int32_t coins : {5, 6, 6, 7}) {
        wallet->coins = coins;
        wallet->changes++;
        bound.Update();
    }
    view.activeSelf(false);
    view.activeSelf(true);
    EXPECT_EQ(view.GetComponent<Sparkle>()->bursts, 2);
}

TEST_F(EffectsTest, APressSoundsWhileTheViewIsBound) {
    struct Sounds : IUISoundProvider {
        std::shared_ptr<IUISound> GetSound(const String& id) override {
            asked.Add(id);
            return nullptr;
        }
        List<String> asked;
    };
    const auto sounds = std::make_shared<Sounds>();
    context.Register<IUISoundProvider>(sounds);
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "UIBindings" } ],
        "children": [ { "name": "Button", "components": [ { "@type": "RectTransform" }, { "@type": "Image" },
            { "@type": "Button" }, { "@type": "PlaySfxOnPointerDown", "sfxId": "click" } ] } ] })");
    RunFrame();
    Click({500, 250});
    BindingHandle bound = BindView(view, {}, context);
    Click({500, 250});
    SceneObject& button = *view.FindChild("Button");
    button.activeSelf(false);
    button.activeSelf(true);
    RunFrame();
    Click({500, 250});
    EventSystem::Send(&button, &ISubmitHandler::OnSubmit); // a key
    input.MouseMove({500, 250});
    input.KeyDown(Key::MouseRight); // which clicks nothing
    RunFrame();
    button.GetComponent<Selectable>()->interactable(false);
    Click({500, 250});
    bound.Dispose();
    button.GetComponent<Selectable>()->interactable(true);
    Click({500, 250});
    EXPECT_EQ(String::Join(" ", sounds->asked), "click click click");
}

TEST_F(EffectsTest, EventsCallWhatTheViewModelHas) {
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "Image" },
        { "@type": "UIBindings" },
        { "@type": "InputField", "submitted": { "calls": [ { "target": "", "action": "Rename" } ] } },
        { "@type": "PointerEvents", "released": { "calls": [ { "target": "", "action": "Leave" } ] } } ] })");
    const auto& submitted = view.GetComponent<InputField>()->submitted;
    submitted.OnNext("Eve");
    const auto guest = std::make_shared<Guest>();
    BindingHandle bound = BindView(view, guest, context);
    submitted.OnNext("Ann");
    EXPECT_EQ(guest->name, "Ann");
    EXPECT_FALSE(guest->isGone);
    RunFrame();
    Click({500, 250});
    EXPECT_TRUE(guest->isGone);
    bound.Dispose();
    submitted.OnNext("Eve");
    EXPECT_EQ(guest->name, "Ann");
    EXPECT_TRUE(errors.empty()) << errors[0].View();
}

TEST_F(EffectsTest, AnimatorsKnowWhatTheViewModelSays) {
    Write("Guest", R"({ "parameters": [["steps", "Int"], ["mood=Calm", "Bool"], ["mood=Angry", "Bool"]] })");
    SceneObject& view = Show(R"({ "components": [ { "@type": "Animator", "controller": "Guest" },
        { "@type": "UIBindings", "bindings": [
            { "@type": "AnimatorIntParameterBinding", "target": "", "path": "steps", "parameterName": "steps" },
            { "@type": "AnimatorEnumParameterBinding", "target": "", "path": "mood", "parameterName": "mood" } ] } ] })");
    const auto guest = std::make_shared<Guest>();
    const BindingHandle bound = BindView(view, guest, context);
    const auto& animator = *view.GetComponent<Animator>();
    const auto expect = [&](int32_t steps, bool isCalm) {
        EXPECT_EQ(animator.Get("steps"), steps);
        EXPECT_EQ(animator.Get("mood=Calm"), isCalm);
        EXPECT_EQ(animator.Get("mood=Angry"), !isCalm);
    };
    expect(3, false);
    guest->mood = Mood::Calm;
    view.activeSelf(false);
    view.activeSelf(true);
    bound.Update();
    expect(3, true);
    EXPECT_TRUE(errors.empty()) << errors[0].View();
}

TEST_F(EffectsTest, ItemsOfAListBeginOneAfterAnother) {
    Write("Guest", "{}");
    SceneObject& view = Show(R"({ "components": [ { "@type": "Animator", "controller": "Guest" },
        { "@type": "UIBindings", "bindings": [
            { "@type": "DelayedListItemAnimatorBinding", "target": "", "path": "steps", "delayMs": 90 } ] } ] })");
    const auto guest = std::make_shared<Guest>();
    const Disposable shown = UpdateEveryFrame(BindView(view, guest, context));
    const auto& animator = *view.GetComponent<Animator>();
    int32_t frames = 0;
    for (; !animator.enabled() && frames < 100; frames++) RunFrame();
    EXPECT_EQ(frames, 3); // of a tenth of a second
    guest->steps--;       // the item before it has gone
    RunFrame();
    EXPECT_TRUE(animator.enabled());
    EXPECT_TRUE(errors.empty()) << errors[0].View();
}

} // namespace Kvd::Mvvm

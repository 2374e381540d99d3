#include "Bindings/PointerSounds.h"
#include "Ui/Button.h"
#include "ViewTest.h"

namespace Kvd::Mvvm {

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
    button.GetComponent<Selectable>()->interactable(false);
    Click({500, 250});
    bound.Dispose();
    button.GetComponent<Selectable>()->interactable(true);
    Click({500, 250});
    EXPECT_EQ(String::Join(" ", sounds->asked), "click click");
}

} // namespace Kvd::Mvvm

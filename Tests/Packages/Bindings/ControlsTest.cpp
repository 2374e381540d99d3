#include "Bindings/ContextualExtensions.h"
#include "Bindings/MvvmSettings.h"
#include "Particles/ParticleSystem.h"
#include "Render/MeshRenderer.h"
#include "Ui/Button.h"
#include "Ui/Image.h"
#include "Ui/InputField.h"
#include "Ui/Slider.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

struct Volume : IVersioned {
    int32_t version() const override { return changes; }
    float level() const {
        reads++;
        if (isBroken) throw InvalidOperationException("no level");
        return _level;
    }
    void level(float value) {
        if (onWrite) std::exchange(onWrite, nullptr)();
        _level = std::min(value, 50.0f);
        changes++;
    }
    std::shared_ptr<ICommand> mute() const { return _mute; }
    void Reset() { _level = 0; }

    std::function<void()> onWrite; // once
    int32_t changes = 0;
    mutable int32_t reads = 0;
    bool isBroken = false, isOn = false, canMute = false;
    String name = "Music";
    float _level = 20;
    std::shared_ptr<ICommand> _mute = std::make_shared<Command>([this] { level(0); }, [this] { return canMute; });
};
DESCRIBED(Volume)
DESCRIBE(Volume, BASE(IVersioned) PROPERTIES(level, isOn, name, mute) ACTIONS(Reset))

struct Paint {
    Color color;
};
DESCRIBED(Paint)
DESCRIBE(Paint, FIELDS(color))

struct Settings {
    String title;
};
DESCRIBED(Settings)
DESCRIBE(Settings, FIELDS(title))

struct VolumeExtension {
    VolumeExtension(const std::shared_ptr<Volume>& volume, const BindingContext& context)
        : title(context.GetParent<Settings>()->title + ": " + volume->name) {}

    String title;
};
DESCRIBED(VolumeExtension)
DESCRIBE(VolumeExtension, FIELDS(title))
static const Extends<Volume, VolumeExtension> extension;

namespace {

struct ControlsTest : ViewTest {
    std::shared_ptr<Volume> volume = std::make_shared<Volume>();
};

constexpr const char* VolumeView = R"({
    "name": "Volume",
    "components": [ { "@type": "RectTransform" }, { "@type": "UIBindings", "typeHint": "Volume", "bindings": [
        { "@type": "TextBinding", "target": "Name", "path": "name" },
        { "@type": "SliderMaxValueBinding", "target": "Level", "path": "limit" },
        { "@type": "SliderValueBinding", "target": "Level", "path": "level" },
        { "@type": "ToggleIsOnBinding", "target": "On", "path": "isOn",
          "converter": { "@type": "InvertBooleanConverter" } },
        { "@type": "ButtonCommandBinding", "target": "Mute", "path": "mute" } ] } ],
    "children": [
        { "name": "Name", "components": [ { "@type": "RectTransform" }, { "@type": "Label" } ] },
        { "name": "Level", "components": [ { "@type": "RectTransform" }, { "@type": "Slider", "maxValue": 100 } ] },
        { "name": "On", "components": [ { "@type": "RectTransform" }, { "@type": "Toggle" } ] },
        { "name": "Mute", "components": [ { "@type": "RectTransform" }, { "@type": "Image" }, { "@type": "Button" } ] }
    ] })";

String ValidView() {
    return String(VolumeView)
        .Replace(R"({ "@type": "SliderMaxValueBinding", "target": "Level", "path": "limit" },)", "");
}

} // namespace

TEST_F(ControlsTest, FollowTheViewModelAndWriteBackWhatThePlayerDoes) {
    SceneObject& view = Show(ValidView());
    const auto& label = *view.FindChild("Name")->GetComponent<Label>();
    auto& slider = *view.FindChild("Level")->GetComponent<Slider>();
    auto& toggle = *view.FindChild("On")->GetComponent<Toggle>();
    Disposable shown = UpdateEveryFrame(BindView(view, volume, context));
    EXPECT_EQ(label.text(), "Music");
    EXPECT_EQ(slider.value(), 20);
    EXPECT_TRUE(toggle.isOn());

    volume->name = "Sounds";
    volume->level(30);
    RunFrame();
    EXPECT_EQ(label.text(), "Sounds");
    EXPECT_EQ(slider.value(), 30);
    volume->reads = 0;
    RunFrame();
    EXPECT_EQ(volume->reads, 0);

    toggle.isOn(false);
    EXPECT_TRUE(volume->isOn);
    slider.value(80); // the view model allows only 50
    RunFrame();
    EXPECT_EQ(slider.value(), 50);
    slider.value(90); // it stays at 50
    RunFrame();
    EXPECT_EQ(slider.value(), 50);

    shown.Dispose();
    slider.value(10);
    volume->name = "Voices";
    volume->changes++;
    RunFrame();
    EXPECT_EQ(volume->_level, 50);
    EXPECT_EQ(label.text(), "Sounds");
    EXPECT_EQ(volume.use_count(), 1);
    EXPECT_TRUE(errors.empty());
}

TEST_F(ControlsTest, WhatThePlayerDoesMayCloseTheView) {
    for (const bool isButton : {false, true}) {
        SceneObject& view = Show(ValidView());
        volume = std::make_shared<Volume>();
        volume->canMute = true;
        Disposable shown = UpdateEveryFrame(BindView(view, volume, context));
        volume->onWrite = [&] { shown.Dispose(); };
        const std::weak_ptr<Volume> alive = std::exchange(volume, nullptr);
        for (int i = 0; i < 10; i++) RunFrame(); // no click is too soon after one of another test
        if (isButton)
            view.FindChild("Mute")->GetComponent<Button>()->clicked.OnNext();
        else
            view.FindChild("Level")->GetComponent<Slider>()->value(10);
        EXPECT_TRUE(alive.expired());
        EXPECT_TRUE(errors.empty());
    }
}

TEST_F(ControlsTest, AnErrorIsToldOnceAndEndsWithTheNextGoodValue) {
    SceneObject& view = Show(ValidView());
    const auto& slider = *view.FindChild("Level")->GetComponent<Slider>();
    const BindingHandle bound = BindView(view, volume, context);
    volume->isBroken = true;
    volume->name = "Sounds";
    for (int i = 0; i < 3; i++) {
        volume->changes++;
        bound.Update();
    }
    EXPECT_EQ(errors.size(), 1u);
    EXPECT_TRUE(errors[0].Contains("BindingUpdateException")) << errors[0].CString();
    EXPECT_NE(errors[0].IndexOf("SliderValueBinding of screen/Volume/Level to `level`"), -1) << errors[0].CString();
    EXPECT_EQ(view.FindChild("Name")->GetComponent<Label>()->text(), "Sounds");

    volume->isBroken = false;
    volume->level(40);
    bound.Update();
    EXPECT_EQ(slider.value(), 40);
}

TEST_F(ControlsTest, WhatCannotBeBoundAsAWholeIsNotBoundAtAll) {
    SceneObject& view = Show(VolumeView);
    EXPECT_THROW((void)BindView(view, volume, context), BindingException); // no limit
    auto& bindings = view.GetComponent<UIBindings>()->bindings;
    bindings.RemoveAt(1);
    BindingHandle bound = BindView(view, volume, context);
    EXPECT_THROW((void)BindView(view, volume, context), BindingException); // twice
    bound.Dispose();
    bound = BindView(view, volume, context);
    EXPECT_THROW((void)BindView(Show(ValidView()), std::make_shared<Settings>(), context), BindingException);
}

TEST_F(ControlsTest, AViewFindsItsViewModelAndExtensionsAroundIt) {
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "Label" },
        { "@type": "UIBindings", "typeHint": "Volume", "bindings": [
            { "@type": "TextBinding", "target": "", "path": "Kvd.Mvvm.VolumeExtension:title" } ] } ] })");
    const auto settings = std::make_shared<Settings>("Settings"), item = std::make_shared<Settings>("Item");
    const BindingContext screenContext(context, settings), volumeContext(screenContext, volume);
    const BindingHandle bound = BindView(view, item, volumeContext);
    EXPECT_EQ(view.GetComponent<Label>()->text(), "Settings: Music");
}

TEST_F(ControlsTest, AButtonExecutesItsCommandAndIsOffWhileThatCannotBe) {
    SceneObject& view = Show(ValidView());
    const Disposable shown = UpdateEveryFrame(BindView(view, volume, context));
    const auto& button = *view.FindChild("Mute")->GetComponent<Button>();
    EXPECT_FALSE(button.interactable());
    volume->canMute = true;
    RunFrame();
    EXPECT_TRUE(button.interactable());
    RunFrame();

    Click({500, 250});
    EXPECT_EQ(volume->_level, 0);
    volume->level(20);
    button.clicked.OnNext(); // too soon after the last one
    EXPECT_EQ(volume->_level, 20);
    RunFrame();
    RunFrame();
    button.clicked.OnNext();
    EXPECT_EQ(volume->_level, 0);

    volume->_mute = nullptr;
    volume->changes++;
    for (int i = 0; i < 2; i++) RunFrame();
    button.clicked.OnNext();
    view.GetComponent<IActionTarget>()->CallAction("mute", nullptr, nullptr);
    EXPECT_TRUE(errors.empty()) << errors[0].CString();
}

TEST_F(ControlsTest, ColorsAreSetByTheirChannels) {
    SceneObject& view = Show(R"({ "name": "Spark", "components": [
        { "@type": "RectTransform" }, { "@type": "Image", "color": "#F00" },
        { "@type": "ParticleSystem", "startColor": ["#000", "#F00"] }, { "@type": "MeshRenderer" },
        { "@type": "UIBindings", "bindings": [
            { "@type": "GraphicColorBinding", "target": "", "path": "color", "channelMask": "Green, Alpha" },
            { "@type": "ParticleSystemStartColorBinding", "target": "", "path": "color", "channelMask": "RGB" },
            { "@type": "RendererMaterialColorBinding", "target": "", "path": "color", "shaderParameterName": "tint" } ] } ] })");
    const auto paint = std::make_shared<Paint>(Paint{{0, 1, 1, 0.5f}});
    const BindingHandle bound = BindView(view, paint, context);
    EXPECT_EQ(view.GetComponent<Image>()->color(), (Color{1, 1, 0, 0.5f}));
    const Between<Color>& start = view.GetComponent<ParticleSystem>()->startColor;
    EXPECT_EQ(start.max, (Color{0, 1, 1, 1}));
    EXPECT_EQ(start.min, start.max) << "one colour now";
    EXPECT_EQ(view.GetComponent<MeshRenderer>()->values.Get("tint"), ShaderValue(Vector4{0, 1, 1, 0.5f}));
}

} // namespace Kvd::Mvvm

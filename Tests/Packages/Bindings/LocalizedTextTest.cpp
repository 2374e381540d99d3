#include "Support/TestTexts.h"
#include "Ui/Dropdown.h"
#include "Ui/Label.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

struct Notice : IVersioned {
    int32_t version() const override { return changes; }

    LocalizedStringId title = "LID_LEVEL";
    int32_t level = 7, changes = 0;
    List<String> options = {"LID_HARD", "LID_EASY"};
};
DESCRIBED(Notice)
DESCRIBE(Notice, BASE(IVersioned) FIELDS(title, level, options))

namespace {

struct LocalizedTextTest : ViewTest {
    LocalizedTextTest() { context.Register<ILocalization>(texts); }

    SceneObject& Bind(const char* components) {
        SceneObject& view = Show(String(R"({ "components": [ { "@type": "RectTransform" }, )") + components + " ] }");
        shown = UpdateEveryFrame(BindView(view, notice, context));
        return view;
    }

    std::shared_ptr<Tests::TestTexts> texts = std::make_shared<Tests::TestTexts>(Map<String, String>{
        {"LID_LEVEL", "Level {level}"}, {"LID_NEXT", "Level {next} is next"}, {"LID_HARD", "Hard"}});
    std::shared_ptr<Notice> notice = std::make_shared<Notice>();
    Disposable shown;
};

TEST_F(LocalizedTextTest, ATextFollowsItsValuesItsIdAndTheLanguage) {
    const auto& label = *Bind(R"({ "@type": "Label" }, { "@type": "UIBindings", "bindings": [
        { "@type": "TextLocalizedTextBinding", "target": "", "lidBindingPath": "title",
            "placeholders": [ { "placeholder": "next", "path": "level" } ] } ] })")
                             .GetComponent<Label>();
    EXPECT_EQ(label.text(), "Level 7");
    const auto change = [&](auto what) {
        what();
        notice->changes++;
        RunFrame();
        return label.text();
    };
    EXPECT_EQ(change([&] { notice->level = 8; }), "Level 8");
    EXPECT_EQ(change([&] { notice->title = "LID_NEXT"; }), "Level 8 is next");
    EXPECT_EQ(change([&] { texts->Change({{"LID_NEXT", "Als Nächstes Stufe {next}"}}); }), "Als Nächstes Stufe 8");
    EXPECT_EQ(change([&] { notice->title = "LID_OTHER"; }), "LID_OTHER");
    EXPECT_EQ(change([&] { notice->title = {}; }), "");
    EXPECT_TRUE(errors.empty());
}

TEST_F(LocalizedTextTest, ALabelSaysTheSameInEveryView) {
    const SceneObject& view = Bind(R"({ "@type": "Label" }, { "@type": "UIBindings" },
        { "@type": "TextLocalizer", "id": "LID_HARD" })");
    const auto& label = *view.GetComponent<Label>();
    EXPECT_EQ(label.text(), "Hard");
    texts->Change({{"LID_HARD", "Schwer"}});
    EXPECT_EQ(label.text(), "Schwer");
    shown.Dispose();
    texts->Change({{"LID_HARD", "Difficile"}});
    EXPECT_EQ(label.text(), "Schwer");
}

TEST_F(LocalizedTextTest, ANameInAPatternFollowsTheLanguage) {
    const auto& label = *Bind(R"({ "@type": "Label" }, { "@type": "UIBindings", "bindings": [
        { "@type": "TextFormattedTextBinding", "target": "", "formatString": "{title}!" } ] })")
                             .GetComponent<Label>();
    texts->Change({{"LID_LEVEL", "Stufe"}});
    RunFrame();
    EXPECT_EQ(label.text(), "Stufe!");
}

TEST_F(LocalizedTextTest, OptionsAreLocalized) {
    const auto& dropdown = *Bind(R"({ "@type": "Dropdown" }, { "@type": "UIBindings", "bindings": [
        { "@type": "DropdownOptionsBinding", "target": "", "path": "options", "textLocalize": true } ] })")
                                .GetComponent<Dropdown>();
    EXPECT_EQ(dropdown.options()[0].text, "Hard");
    EXPECT_EQ(dropdown.options()[1].text, "LID_EASY");
    texts->Change({{"LID_HARD", "Schwer"}});
    RunFrame();
    EXPECT_EQ(dropdown.options()[0].text, "Schwer");
}

} // namespace
} // namespace Kvd::Mvvm

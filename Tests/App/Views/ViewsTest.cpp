#include "Bindings/TemplateSelectors.h"
#include "Bindings/UIBindings.h"
#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Preview/ViewPreview.h"
#include "Scene/AssetReader.h"
#include "Shell/DialogViews/RootDialogView.h"
#include "Support/TempFolder.h"
#include "UiSupport/UiTest.h"

#include <filesystem>
#include <regex>

using namespace Kvd;
using Roomfall::SampleFlags;
using Roomfall::ViewPreview;

namespace {

bool HasAction(const SceneObject& object, const String& name) {
    const auto* view = object.GetComponent<Mvvm::UIBindings>();
    const Type* shown = view ? FindType(view->typeHint) : nullptr;
    return (shown && (shown->FindAction(name) || shown->FindMember(name))) ||
           std::ranges::any_of(
               object.Components(), [&](const auto& component) { return TypeOf(*component).FindAction(name.View()); });
}

struct ViewsTest : UiTest, Diagnostics::ILogHandler {
    ViewsTest() {
        UseContent(Folders::FindContent());
        input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
        Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
        Diagnostics::Logging::SetLogHandler("Test", {std::shared_ptr<void>(), this});
        SetUnhandledErrorHandler([this](const std::exception_ptr& error) { Note(error); });
    }
    ~ViewsTest() override {
        SetUnhandledErrorHandler({});
        Diagnostics::Logging::SetLogHandler("Test", nullptr);
    }

    static void UseContent(const String& folder) { Folders::SetCurrent({"", "", "", folder}); }
    void Handle(const Diagnostics::LogRecord& record) override {
        if (record.level >= Diagnostics::LogLevel::Error) faults.Add(record.message);
    }
    void Note(const std::exception_ptr& error) {
        for (const String& line : ErrorText(error).Split("\n"))
            if (!line.Trim().StartsWith("at ")) faults.Add(line);
    }

    // Returns all that is wrong with the view, a line each.
    String FaultsOf(const String& path, std::span<ViewPreview* const> previews) {
        try {
            CheckLook(ReadContent(path).Root());
            CheckTemplate(application.GetTemplates().Get(path), path);
            for (ViewPreview* preview : previews) {
                preview->Show({path});
                for (int i = 0; i < 3; i++) RunFrame();
                faults.AddRange(preview->FindFaults());
                preview->Show({});
                if (!faults.IsEmpty()) break;
            }
        } catch (...) {
            Note(std::current_exception());
        }
        return String::Join("\n", std::exchange(faults, {}));
    }

    // Colours, font sizes and words belong to the theme and the texts.
    void CheckLook(const AuthoredValue& value, const String& member = "") {
        static const std::regex code(R"(LID_\w+|\{[^}]*\}|<[^>]*>)"), word("[A-Za-z]{2}");
        if (member == "sample") return;
        if (member == "fontSize" || value.text.StartsWith("#"))
            faults.Add(Format("Line {0}: use a colour or text style of the theme.", value.line));
        const AuthoredValue* color = value.Find("color");
        if (color && color->text.Contains("haze") && (value.Find("text") || value.Find("textId")))
            faults.Add(Format("Line {0}: haze is too dim for a text.", value.line));
        if (member == "text" && std::regex_search(std::regex_replace(value.text.CString(), code, ""), word))
            faults.Add(Format("Line {0}: words need a text id.", value.line));
        for (const AuthoredValue& item : value.items) CheckLook(item);
        for (const auto& [name, own] : value.members) CheckLook(own, name);
    }

    void CheckTemplate(const SceneObject& view, const String& path) {
        const auto* bindings = view.GetComponent<Mvvm::UIBindings>();
        const Type* shown = bindings ? FindType(bindings->typeHint) : nullptr;
        // A view that is not named after the dialog shows a part of it.
        if (shown && shown->Is(TypeOf<Ibo::UI::IDialogsStack>()) && shown->name.StartsWith(path.Split("/").Last()) &&
            !view.GetComponent<Ibo::UI::Root::RootDialogView>())
            faults.Add("A dialog needs a RootDialogView.");
        view.ForEach([this](const SceneObject& object) {
            for (const auto& component : object.Components()) CheckCalls(*component);
        });
    }

    void CheckCalls(Component& component) {
        const auto [type, self] = ExactOf(component);
        for (const Member& member : type->members) {
            if (member.type() != TypeOf<EventBase>()) continue;
            for (const EventCall& call : static_cast<const EventBase*>(member.Find(self))->calls)
                if (!HasAction(*call.target, call.action)) faults.Add("There is no action " + call.action + ".");
        }
    }

    List<String> faults;
};

// Each case checks a quarter of the views, so that none takes long.
struct AllViewsTest : ViewsTest, testing::WithParamInterface<int32_t> {
    static constexpr int32_t Parts = 4;
};

} // namespace

TEST_P(AllViewsTest, BindToSamplesWithoutFaults) {
    ViewPreview likely, allTrue(SampleFlags::AllTrue), allFalse(SampleFlags::AllFalse);
    const List<String> paths = ViewPreview::FindViews("all");
    ASSERT_GT(paths.Count(), Parts);
    for (int32_t i = GetParam(); i < paths.Count(); i += Parts)
        if (const String found = FaultsOf(paths[i], std::array{&likely, &allTrue, &allFalse}); found != "")
            ADD_FAILURE() << paths[i].View() << ":\n" << found.View();
}
INSTANTIATE_TEST_SUITE_P(Views, AllViewsTest, testing::Range(0, AllViewsTest::Parts));

TEST_F(ViewsTest, NoTwoViewsHaveTheSameName) {
    Set<String> names;
    for (const String& path : ViewPreview::FindViews("all"))
        EXPECT_TRUE(names.Add(path.Substring(path.LastIndexOf("/") + 1))) << path.View();
}

// A view is shown by a content file that names it, or by the class that it is named after.
TEST_F(ViewsTest, EachViewHasItsPlace) {
    std::string texts;
    for (const String& file : Files::Below(Folders::Current().content))
        if (file.EndsWith(".json")) texts += Files::Read(file);
    std::set<std::string, std::less<>> classes;
    for (const Type* type : AllTypes()) classes.emplace(ShortName(type->name));
    for (const String& path : ViewPreview::FindViews("all")) {
        const std::string name(path.Substring(path.LastIndexOf("/") + 1).View());
        const bool isNamed = texts.find(std::string(path.View()) + "\"") != texts.npos;
        const bool hasClass = std::ranges::any_of(std::array{"", "ViewModel", "Ref", "View"}, [&](const char* ending) {
            return classes.contains(name + ending) || classes.contains("I" + name + ending);
        });
        EXPECT_TRUE(isNamed || hasClass) << path.View();
    }
}

TEST_F(ViewsTest, EachSlipIsFound) {
    const Tests::TempFolder content;
    for (const auto& entry : std::filesystem::directory_iterator(Folders::FindContent().View()))
        std::filesystem::create_symlink(entry.path(), (content / entry.path().filename().c_str()).View());
    UseContent(content.Path());
    ViewPreview preview;
    int32_t files = 0;
    const auto faultsWith = [&](const char* members, const char* base = "Controls/Window") {
        const String path = Format("Slip{0}/DailyBonusWindow", files++);
        Files::Write(content / (path + ".json").CString(),
            Format(R"({{ "template": "{0}", "viewModel": "DailyBonusWindowViewModel", {1} }})", base, members));
        return FaultsOf(path, std::array{&preview});
    };

    EXPECT_EQ(faultsWith(R"("Title": { "text": "LID_OK" })"), "");
    EXPECT_TRUE(faultsWith(R"("name": "Bare")", "Controls/Panel").Contains("RootDialogView"));
    for (const auto& [members, fault] : std::initializer_list<std::pair<const char*, const char*>>{
             {R"("Titel": { "text": "LID_OK" })", "Titel"}, {R"("Title": { "text": "LID_OKAY" })", "LID_OKAY"},
             {R"("Title": { "text": "{daysClamed}" })", "daysClamed"},
             {R"("Title": { "textId": "{lastDay.dayRef.lidTitel}" })", "lidTitel"},
             {R"("Title": { "text": "Back" })", "text id"},
             {R"("Title": { "text": "LID_CONFIRM_QUIT_BODY", "size": [100, 38] })", "does not fit"},
             {R"("Title": { "text": "LID_OK", "color": "{isToday ? gold : haze}" })", "too dim"},
             {R"("Title": { "color": "#FF0000" })", "theme"}, {R"("Title": { "visible": "{lastDay}" })", "Cannot cast"},
             {R"("Crest": { "image": "Sprites/Sunbrust" })", "Sunbrust"},
             {R"("Close": { "click": "{Clothe}" })", "Clothe"},
             {R"("Body": { "items": "{milestones}", "item": "{milestoneRef.prefab}" })", "prefab"},
             {R"("Body": { "items": "{milestones}", "item": "Views/Nowhere" })", "Nowhere"},
             {R"("Body": { "items": "{milestones}", "item": "Views/DailyBonus/DailyBonusDay" })", "not compatible"}})
        EXPECT_TRUE(faultsWith(members).Contains(fault)) << members;
}

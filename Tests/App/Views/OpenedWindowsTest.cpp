#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Shell/Dialogs/DialogsStack.h"
#include "Text/Format.h"

#include <gtest/gtest.h>

#include <deque>
#include <filesystem>
#include <ranges>
#include <unordered_set>

// Nothing fails when the last way to a window goes: its code still compiles, and its own tests open it themselves. So
// these tests read the sources of the game, without its tests and the tools for developers.

using namespace Kvd;

namespace {

using Names = std::unordered_set<std::string_view>;

bool IsPartOfName(char sign) { return std::isalnum(static_cast<unsigned char>(sign)) || sign == '_'; }
bool IsOneOf(std::string_view word, std::initializer_list<std::string_view> words) {
    return std::ranges::find(words, word) != words.end();
}

// The names and signs of all sources, without comments and directives. A text is one word.
class Sources {
public:
    Sources() {
        namespace fs = std::filesystem;
        const fs::path project = fs::canonical((Folders::FindContent() + "/Views").View()).parent_path().parent_path();
        for (const char* folder : {"App", "Match", "Meta", "Screens", "Services", "Shell"})
            for (const String& file : Files::Below((project / folder).c_str()))
                if (file.EndsWith(".h") || file.EndsWith(".cpp")) Split(_files.emplace_back(Files::Read(file)));
    }

    std::string_view operator[](size_t place) const { return _words[place]; }

    // Calls `visit` with the place of each name; of "Ui::Window" that is the place of "Window".
    void ForEachName(const std::function<void(size_t place)>& visit) const {
        for (size_t i = 2; i + 2 < _words.size(); i++)
            if (IsPartOfName(_words[i][0]) && _words[i + 1] != "::") visit(i);
    }
    // Returns the place before a name and its namespaces.
    size_t Before(size_t place) const {
        while (place > 3 && _words[place - 1] == "::") place -= 2; // the word before must exist, too
        return place - 1;
    }
    // Returns the last name of the type that begins here.
    std::string_view NameFrom(size_t place) const {
        while (_words[place + 1] == "::") place += 2;
        return _words[place];
    }

private:
    void Split(std::string_view text) {
        for (size_t i = 0, length; i < text.size(); i += length) {
            const std::string_view rest = text.substr(i);
            length = 1;
            if (rest.starts_with("//") || rest[0] == '#') {
                length = std::min(rest.find('\n'), rest.size());
                continue;
            }
            if (rest[0] == '"')
                while (length < rest.size() && rest[length++] != '"') length += rest[length - 1] == '\\';
            else if (IsPartOfName(rest[0]))
                while (length < rest.size() && IsPartOfName(rest[length])) length++;
            else if (rest.starts_with("::") || rest.starts_with("->"))
                length = 2;
            if (!std::isspace(static_cast<unsigned char>(rest[0]))) _words.push_back(rest.substr(0, length));
        }
    }

    std::deque<std::string> _files;
    std::vector<std::string_view> _words;
};

// The classes that the game itself declares.
Names FindClasses(const Sources& sources) {
    Names classes;
    sources.ForEachName([&](size_t place) {
        if (IsOneOf(sources[place - 1], {"struct", "class"})) classes.insert(sources[place]);
    });
    return classes;
}

// Returns what a press beside the dialog of this view calls, such as "{Close}"; nothing when it calls nothing.
String FindOutsideClick(const String& path) {
    const AuthoredFile file = ReadContent(path);
    const AuthoredValue *veil = file.Root().Find("Veil"), *base = file.Root().Find("template");
    if (const AuthoredValue* click = veil ? veil->Find("click") : nullptr) return click->text;
    return base ? FindOutsideClick(base->text) : "";
}

// Returns whether nothing can be seen behind the dialog of this view.
bool CoversTheScreen(const String& path) {
    if (path == "Controls/Screen") return true;
    const AuthoredFile file = ReadContent(path);
    const AuthoredValue *veil = file.Root().Find("Veil"), *base = file.Root().Find("template");
    if (const AuthoredValue* color = veil ? veil->Find("color") : nullptr) return !color->text.Contains("%");
    return base && CoversTheScreen(base->text);
}

} // namespace

// The view model of a dialog, page or popup is made by a template such as std::make_shared. BindWindow makes it for
// those who name the function that it binds.
TEST(OpenedWindows, EachWindowIsOpened) {
    const Sources sources;
    std::unordered_map<std::string_view, std::string_view> openers;
    Names made, named;
    sources.ForEachName([&](size_t place) {
        const size_t before = sources.Before(place);
        const std::string_view sign = sources[before], owner = sources[before - 1], next = sources[place + 1];
        if (sign == "<" && owner == "BindWindow") openers[sources.NameFrom(place + 2)] = sources[place];
        if (IsOneOf(sign, {"struct", "class"}) || owner == "SHOW" || owner.starts_with("Bind")) return;
        named.insert(sources[place]);
        if (IsOneOf(sign, {"<", ","}) && IsOneOf(next, {">", ","}) &&
            !IsOneOf(owner, {"TypeOf", "shared_ptr", "dynamic_pointer_cast", "enable_shared_from_this"}))
            made.insert(sources[place]);
    });

    std::set<std::string_view> unopened;
    const Names classes = FindClasses(sources);
    const std::vector<const Type*> types = AllTypes();
    for (const Type* type : types) {
        const std::string_view name = type->name.View();
        const auto isDerived = [&](const Type* other) { return other != type && other->Is(*type); };
        const bool isInterface = name[0] == 'I' && std::isupper(name[1]);
        if (!type->Is(TypeOf<Ibo::UI::Root::IDialogsStack>()) || isInterface || !classes.contains(name) ||
            std::ranges::any_of(types, isDerived))
            continue;
        const auto opener = openers.find(name);
        if (opener == openers.end() ? !made.contains(name) : !named.contains(opener->second)) unopened.insert(name);
    }
    // The cheat menu opens these two.
    EXPECT_EQ(unopened,
        (std::set<std::string_view>{"AdPlacementStatusWindowViewModel", "InterstitialPlacementStatusViewModel"}));
}

// An action is called by a control, a clip or other code. Without any, what it opens stays closed.
TEST(OpenedWindows, EachActionIsCalled) {
    const Sources sources;
    Names called;
    sources.ForEachName([&](size_t place) {
        if (IsOneOf(sources[place - 1], {".", "->"})) called.insert(sources[place]);
    });
    // A view names it in a binding, such as "{Buy}", and a clip or an event as its "action". Many objects have the same
    // names, which don't count.
    std::deque<std::string> contents;
    for (const String& file : Files::Below(Folders::FindContent())) {
        if (!file.EndsWith(".json") || file.Contains("/Texts/")) continue;
        std::string_view before;
        for (const auto part : std::views::split(std::string_view(contents.emplace_back(Files::Read(file))), '"')) {
            const std::string_view text(part.begin(), part.end());
            if (text.starts_with("{") || before == "action")
                for (auto from = text.begin(); from != text.end();) {
                    from = std::find_if(from, text.end(), IsPartOfName);
                    const auto to = std::find_if_not(from, text.end(), IsPartOfName);
                    called.emplace(from, to);
                    from = to;
                }
            if (text != ": ") before = text;
        }
    }

    std::set<std::string> uncalled;
    const Names classes = FindClasses(sources);
    for (const Type* type : AllTypes())
        for (const Action& action : type->actions)
            if (type->name.EndsWith("ViewModel") && classes.contains(type->name.View()) &&
                !called.contains(action.name))
                uncalled.insert(Format("{0}.{1}", type->name, action.name).CString());
    // The bar of pages has a button for the armory, the back key closes the rewards of a box, steppers show whole
    // numbers only, and all tabs of the shop can be seen at once.
    EXPECT_EQ(uncalled, (std::set<std::string>{"LandingScreenContentViewModel.ShowArmoryScreen",
                            "MysteryBoxRewardViewModel.OnCloseButton", "SliderViewModel.SetFloatValue",
                            "StoreViewModel.ShowLastCategory"}));
}

// The back key closes a dialog unless its view model has an answer of its own. Only one that stays open when the player
// presses beside it may have that.
TEST(OpenedWindows, TheBackKeyClosesWhateverAPressOutsideCloses) {
    const Sources sources;
    std::vector<const Type*> answering;
    sources.ForEachName([&](size_t place) {
        if (!IsOneOf(sources[place - 1], {"struct", "class"})) return;
        const std::string_view name = sources[place];
        while (!IsOneOf(sources[place], {"{", ";", ")", "ICustomBackButtonHandler"})) place++;
        if (sources[place] != "ICustomBackButtonHandler" || name == sources[place]) return;
        for (const Type* type : AllTypes())
            if (type->name.View() == name) answering.push_back(type);
    });
    EXPECT_GT(answering.size(), 20);

    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    int32_t closedFromOutside = 0;
    std::set<std::string_view> deaf;
    for (const String& path : ContentFilesBelow("Views")) {
        const AuthoredFile file = ReadContent(path);
        const AuthoredValue* name = file.Root().Find("viewModel");
        const Type* shown = name ? FindType(name->text) : nullptr;
        if (!shown || !FindOutsideClick(path).Contains("Close")) continue;
        closedFromOutside++;
        for (const Type* type : answering)
            if (type->Is(*shown) || shown->Is(*type)) deaf.insert(type->name.View());
    }
    EXPECT_GT(closedFromOutside, 20);
    EXPECT_EQ(deaf, std::set<std::string_view>{"GenericWindowViewModel"}); // it asks closeWithBackgroundTap for both
}

// On these stacks a dialog hides all others below it. Through a clear veil the lobby would be seen in place of the
// page.
TEST(OpenedWindows, WhateverHidesThePageBelowCoversTheScreen) {
    const Sources sources;
    Names hiding;
    std::string_view owner;
    sources.ForEachName([&](size_t place) {
        if (IsOneOf(sources[place - 1], {"struct", "class"})) owner = sources[place];
        if (IsOneOf(sources[place], {"windowsWithTopBar", "rewardsFanfare"}) &&
            sources[sources.Before(place)] == "return")
            hiding.insert(owner);
    });

    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    size_t views = 0;
    for (const String& path : ContentFilesBelow("Views")) {
        const AuthoredFile file = ReadContent(path);
        const AuthoredValue* name = file.Root().Find("viewModel");
        if (!name || !hiding.contains(name->text.View())) continue;
        views++;
        EXPECT_TRUE(CoversTheScreen(path)) << path.View();
    }
    EXPECT_GE(views, hiding.size());
}

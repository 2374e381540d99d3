#include "Bindings/UIBindings.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Mvvm/BindingPath.h"
#include "Scene/Application.h"
#include "Scene/Assets.h"

#include <gtest/gtest.h>

using namespace Kvd::Mvvm;

namespace {

// Calls this for every object in the scenes and templates that the game has.
void ForEachObject(const std::function<void(const SceneObject& object)>& visit) {
    const String content = Folders::Current().content;
    Templates& templates = Application::Get().GetTemplates();
    for (const String& file : Files::Below(content)) {
        if (!file.EndsWith(".json")) continue;
        const String path = file.Substring(content.Length() + 1, file.Length() - content.Length() - 6);
        if (path.StartsWith("Scenes/")) {
            for (const auto& root : templates.ReadScene(path)) root->ForEach(visit);
        } else if (const AuthoredFile written = ReadContent(path); written.Root().Find("components")) {
            templates.Get(path).ForEach(visit);
        }
    }
}

// Absent when there is none.
String FaultOf(const UIBindings& view, const String& path) {
    const int32_t extension = path.IsNull() ? -1 : path.IndexOf(":");
    const Type* type = FindType(extension < 0 ? view.typeHint : path.Substring(0, extension));
    try {
        if (!type) return "No class says what " + path + " is.";
        BindingPath::Find(*type, extension < 0 ? path : path.Substring(extension + 1));
        return {};
    } catch (const Exception& error) {
        return error.Message();
    }
}

// The element's own path, and those in the text that it fills.
List<String> PathsOf(const BindingElement& element) {
    List<String> paths;
    if (!element.path.IsNullOrEmpty()) paths.Add(element.path);
    const auto [type, self] = ExactOf(const_cast<BindingElement&>(element));
    const Member* text = type->FindMember("formatString");
    std::string_view rest = text ? static_cast<const String*>(text->Find(self))->View() : "";
    for (size_t start; (start = rest.find('{')) != rest.npos;) {
        rest.remove_prefix(start + 1);
        const String name = rest.substr(0, rest.find_first_of(":}"));
        paths.Add(element.path.IsNullOrEmpty() ? name : element.path + "." + name);
    }
    return paths;
}

bool HasAction(const SceneObject& object, const String& name) {
    const auto* view = object.GetComponent<UIBindings>();
    return (view && FaultOf(*view, name).IsNull()) ||
           std::ranges::any_of(
               object.Components(), [&](const auto& component) { return TypeOf(*component).FindAction(name.View()); });
}

} // namespace

// A slip in a view would show only when that is opened.
TEST(AuthoredViews, NameWhatThereIs) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    const Application application;
    int32_t paths = 0, calls = 0;
    ForEachObject([&](const SceneObject& object) {
        for (const auto& component : object.Components()) {
            const auto [type, self] = ExactOf(*component);
            for (const Member& member : type->members) {
                if (member.type() != TypeOf<EventBase>()) continue;
                for (const EventCall& call : static_cast<const EventBase*>(member.Find(self))->calls) {
                    EXPECT_TRUE(HasAction(*call.target, call.action))
                        << object.Path().View() << " " << call.action.View();
                    calls++;
                }
            }
        }
        const auto* view = object.GetComponent<UIBindings>();
        if (!view) return;
        for (const auto& element : view->bindings)
            for (const String& path : PathsOf(*element)) {
                EXPECT_EQ(FaultOf(*view, path), String()) << object.Path().View();
                paths++;
            }
    });
    EXPECT_GT(paths, 0);
    EXPECT_GT(calls, 0);
}

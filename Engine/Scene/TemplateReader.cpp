#include "Scene/TemplateReader.h"

#include "Scene/FindObject.h"
#include "Scene/IBuildsChildren.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"

namespace Engine {

namespace {

using Written = AuthoredValue::Kind;

bool NamesPart(const String& member) {
    return member.StartsWith("**/") || std::isupper(static_cast<unsigned char>(member.CString()[0]));
}

} // namespace

std::vector<std::unique_ptr<SceneObject>> TemplateReader::ReadRoots(const AuthoredValue& value) {
    Expect(value, Written::List, "list");
    std::vector<std::unique_ptr<SceneObject>> roots;
    for (const AuthoredValue& item : value.items) roots.push_back(ReadRoot(item));
    return roots;
}

std::unique_ptr<SceneObject> TemplateReader::ReadRoot(const AuthoredValue& value) {
    std::unique_ptr<SceneObject> root = MakeObject(value);
    _root = root.get();
    ReadObject(value, *root);
    // Members come last, when every object that they may refer to is there.
    for (const auto& [written, component] : std::exchange(_components, {})) {
        const ExactObject exact = ExactOf(*component);
        ReadMembers(*written, *exact.type, exact.object, {"@type"});
    }
    for (const auto& step : std::exchange(_deferred, {})) step();
    return root;
}

void TemplateReader::ReadReference(const AuthoredValue& value, const Type& type, void* to) {
    const bool isOwn = type.kind == Kind::Handle && value.kind == Written::Text && !AssetKind::Find(type.element()) &&
                       !value.text.StartsWith("/");
    if (!isOwn) return AssetReader::ReadReference(value, type, to);
    const SceneObject* object = FindObject(*_root, value.text);
    if (!object) _file.Fail(value, "There is no object \"" + value.text + "\".");
    Refer(value, type, to, *object);
}

std::unique_ptr<SceneObject> TemplateReader::MakeObject(const AuthoredValue& value) {
    Expect(value, Written::Object, "object");
    const AuthoredValue* original = value.Find("template");
    return original ? Copy(GetTemplate(original->text)) : std::make_unique<SceneObject>();
}

void TemplateReader::ReadObject(const AuthoredValue& value, SceneObject& object) {
    Expect(value, Written::Object, "object");
    std::vector<const TemplateShortForm*> forms;
    for (const auto& [name, own] : value.members) {
        if (name == "template" || name == "children" || NamesPart(name) || ReadOwnMember(name, own, object)) continue;
        const auto form = std::ranges::find_if(TemplateShortForm::All(),
            [&](const TemplateShortForm* known) { return std::ranges::count(known->members, name.View()); });
        if (form == TemplateShortForm::All().end()) _file.Fail(own, "A scene object has no \"" + name + "\".");
        if (!std::ranges::count(forms, *form)) forms.push_back(*form);
    }
    for (const TemplateShortForm* form : forms) form->read(*this, value, object);
    for (const auto& [name, own] : value.members) {
        if (NamesPart(name)) ReadObject(own, FindPart(name, own, object));
        if (name == "children") ReadChildren(own, object);
    }
}

bool TemplateReader::ReadOwnMember(const String& name, const AuthoredValue& value, SceneObject& object) {
    if (name == "name")
        ReadInto(value, TypeOf<String>(), &object.name);
    else if (name == "layer")
        object.layer(Read<int32_t>(value));
    else if (name == "tag")
        object.tag = Read<String>(value);
    else if (name == "active")
        object.activeSelf(Read<bool>(value));
    else if (name == "position")
        object.transform.localPosition(Read<Vector3>(value));
    else if (name == "rotation")
        object.transform.localRotation(Quaternion::Euler(Read<Vector3>(value)));
    else if (name == "scale")
        object.transform.localScale(Read<Vector3>(value));
    else if (name == "components")
        ReadComponents(value, object);
    else
        return false;
    return true;
}

void TemplateReader::ReadComponents(const AuthoredValue& value, SceneObject& object) {
    Expect(value, Written::List, "list");
    const size_t copied = object.Components().size();
    for (const AuthoredValue& item : value.items) {
        const AuthoredValue* name = item.kind == Written::Text ? &item : item.Find("@type");
        const Type* type = name ? FindType(name->text) : nullptr;
        if (!type || !type->Is(TypeOf<Component>())) _file.Fail(item, "\"@type\" must name a component.");
        const auto end = object.Components().begin() + copied;
        const auto same =
            std::find_if(object.Components().begin(), end, [&](auto& other) { return TypeOf(*other) == *type; });
        Component& component = same != end ? **same
                                           : object.AddComponent(std::unique_ptr<Component>(static_cast<Component*>(
                                                 type->Cast(type->Create().release(), TypeOf<Component>()))));
        if (name == &item) continue;
        if (auto* builder = component.As<IBuildsChildren>()) {
            ReadMembers(item, *type, ExactOf(component).object, {"@type"});
            builder->BuildChildren();
        } else {
            _components.push_back({&item, &component});
        }
    }
}

void TemplateReader::ReadChildren(const AuthoredValue& value, SceneObject& object) {
    Expect(value, Written::List, "list");
    const size_t copied = object.Children().size();
    for (const AuthoredValue& item : value.items) {
        const AuthoredValue* name = item.Find("template") ? nullptr : item.Find("name");
        for (size_t i = 0; name && i < copied; i++)
            if (object.Children()[i]->name == name->text)
                _file.Fail(item, "The template has this child already; change it by \"" + name->text + "\": { … }.");
        SceneObject& child = object.AddChild(MakeObject(item));
        for (const TemplateShortForm* form : TemplateShortForm::All()) form->adopt(*this, child);
        ReadObject(item, child);
    }
}

SceneObject& TemplateReader::FindPart(const String& name, const AuthoredValue& at, const SceneObject& object) const {
    if (SceneObject* found = FindObject(object, name.Contains("/") ? name : "**/" + name)) return *found;
    _file.Fail(at, "The template has no object \"" + name + "\".");
}

} // namespace Engine

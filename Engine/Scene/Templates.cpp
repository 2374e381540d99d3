#include "Scene/Templates.h"

#include "Scene/Assets.h"
#include "Scene/FindObject.h"
#include "Scene/IBuildsChildren.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"

namespace Engine {

namespace {

using Written = AuthoredValue::Kind;

class SceneReader : public AssetReader {
public:
    using AssetReader::AssetReader;

    std::vector<std::unique_ptr<SceneObject>> ReadRoots(const AuthoredValue& value) {
        Expect(value, Written::List, "list");
        std::vector<std::unique_ptr<SceneObject>> roots;
        for (const AuthoredValue& own : value.items) roots.push_back(ReadRoot(own));
        return roots;
    }

    std::unique_ptr<SceneObject> ReadRoot(const AuthoredValue& value) {
        std::unique_ptr<SceneObject> root = MakeObject(value);
        _root = root.get();
        ReadObject(value, *root);
        // Members come last, when every object that they may refer to is there.
        for (const auto& [written, component] : std::exchange(_components, {})) {
            const ExactObject exact = ExactOf(*component);
            ReadMembers(*written, *exact.type, exact.object, {"@type"});
        }
        return root;
    }

protected:
    void ReadReference(const AuthoredValue& value, const Type& type, void* to) override {
        const bool isOwn = type.kind == Kind::Handle && value.kind == Written::Text &&
                           !AssetKind::Find(type.element()) && !value.text.StartsWith("/");
        if (!isOwn) return AssetReader::ReadReference(value, type, to);
        const SceneObject* object = FindObject(*_root, value.text);
        if (!object) _file.Fail(value, "There is no object \"" + value.text + "\".");
        Refer(value, type, to, *object);
    }

private:
    std::unique_ptr<SceneObject> MakeObject(const AuthoredValue& value) {
        Expect(value, Written::Object, "object");
        const AuthoredValue* original = value.Find("template");
        return original ? Copy(GetTemplate(original->text)) : std::make_unique<SceneObject>();
    }

    void ReadObject(const AuthoredValue& value, SceneObject& object) {
        for (const auto& [name, own] : value.members) {
            if (name == "name")
                ReadInto(own, TypeOf<String>(), &object.name);
            else if (name == "layer")
                object.layer(Read<int32_t>(own));
            else if (name == "tag")
                object.tag = Read<String>(own);
            else if (name == "active")
                object.activeSelf(Read<bool>(own));
            else if (name == "position")
                object.transform.localPosition(Read<Vector3>(own));
            else if (name == "rotation")
                object.transform.localRotation(Quaternion::Euler(Read<Vector3>(own)));
            else if (name == "scale")
                object.transform.localScale(Read<Vector3>(own));
            else if (name == "components")
                ReadComponents(own, object);
            else if (name == "children")
                ReadChildren(own, object);
            else if (SceneObject* part = name.StartsWith("**/") ? FindObject(object, name) : nullptr)
                ReadObject(own, *part);
            else if (name != "template")
                _file.Fail(own, "A scene object has no \"" + name + "\".");
        }
    }

    void ReadComponents(const AuthoredValue& value, SceneObject& object) {
        Expect(value, Written::List, "list");
        const size_t copied = object.Components().size();
        for (const AuthoredValue& own : value.items) {
            const AuthoredValue* name = own.Find("@type");
            const Type* type = name ? FindType(name->text) : nullptr;
            if (!type || !type->Is(TypeOf<Component>())) _file.Fail(own, "\"@type\" must name a component.");
            const auto end = object.Components().begin() + copied;
            const auto same =
                std::find_if(object.Components().begin(), end, [&](auto& other) { return TypeOf(*other) == *type; });
            Component& component = same != end ? **same
                                               : object.AddComponent(std::unique_ptr<Component>(static_cast<Component*>(
                                                     type->Cast(type->Create().release(), TypeOf<Component>()))));
            if (auto* builder = component.As<IBuildsChildren>()) {
                ReadMembers(own, *type, ExactOf(component).object, {"@type"});
                builder->BuildChildren();
            } else {
                _components.push_back({&own, &component});
            }
        }
    }

    void ReadChildren(const AuthoredValue& value, SceneObject& object) {
        Expect(value, Written::List, "list");
        const size_t copied = object.Children().size();
        for (const AuthoredValue& own : value.items) {
            // One that starts from a template of its own is a further child, whatever its name.
            const AuthoredValue* name = own.Find("template") ? nullptr : own.Find("name");
            const auto end = object.Children().begin() + copied;
            const auto same = std::find_if(
                object.Children().begin(), end, [&](auto& other) { return name && other->name == name->text; });
            ReadObject(own, same != end ? **same : object.AddChild(MakeObject(own)));
        }
    }

    SceneObject* _root = nullptr;
    std::vector<std::pair<const AuthoredValue*, Component*>> _components;
};

} // namespace

const SceneObject& Templates::Get(const String& path) {
    if (const auto* known = _templates.Find(path)) {
        if (!*known) throw FormatException("The template " + path + " contains itself.");
        return **known;
    }
    const AuthoredFile file = ReadContent(path);
    _templates.Add(path, nullptr); // being read
    try {
        return *(_templates.Get(path) = SceneReader(file, this).ReadRoot(file.Root()));
    } catch (...) {
        _templates.Remove(path);
        throw;
    }
}

std::vector<std::unique_ptr<SceneObject>> Templates::ReadScene(const String& path) {
    const AuthoredFile file = ReadContent(path);
    return SceneReader(file, this).ReadRoots(file.Root());
}

} // namespace Engine

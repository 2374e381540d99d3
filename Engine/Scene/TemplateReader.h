#pragma once
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Scene/SceneObject.h"
#include "Types/Registered.h"

namespace Engine {

class TemplateReader;

// Lets a higher layer give scene objects further members in templates, which stand for components.
struct TemplateShortForm : Registered<TemplateShortForm> {
    // Called once for each written object that has one of the members, before its children are read.
    using Read = void (*)(TemplateReader& reader, const AuthoredValue& written, SceneObject& object);
    // Called for each new child before it is read; it may be the copy of another template.
    using Adopt = void (*)(TemplateReader& reader, SceneObject& child);

    TemplateShortForm(String name, std::vector<std::string_view> members, Read read, Adopt adopt)
        : Registered(std::move(name)), members(std::move(members)), read(read), adopt(adopt) {}

    std::vector<std::string_view> members;
    Read read;
    Adopt adopt;
};

// Builds scene objects from a file in the form that Templates.h describes.
class TemplateReader : public AssetReader {
public:
    using AssetReader::AssetReader;

    std::unique_ptr<SceneObject> ReadRoot(const AuthoredValue& value);
    std::vector<std::unique_ptr<SceneObject>> ReadRoots(const AuthoredValue& value);

    // Public for the short forms of components.
    using AssetReader::Expect;
    using AssetReader::Refer;
    const AuthoredFile& File() const { return _file; }
    SceneObject& Root() const { return *_root; }
    // Runs the step when all objects exist and the members of their components are read. Steps keep their order.
    void Defer(std::function<void()> step) { _deferred.push_back(std::move(step)); }

private:
    void ReadReference(const AuthoredValue& value, const Type& type, void* to) override;

    std::unique_ptr<SceneObject> MakeObject(const AuthoredValue& value);
    void ReadObject(const AuthoredValue& value, SceneObject& object);
    // Returns false when scene objects have no such member.
    bool ReadOwnMember(const String& name, const AuthoredValue& value, SceneObject& object);
    void ReadComponents(const AuthoredValue& value, SceneObject& object);
    void ReadChildren(const AuthoredValue& value, SceneObject& object);
    SceneObject& FindPart(const String& name, const AuthoredValue& at, const SceneObject& object) const;

    SceneObject* _root = nullptr;
    std::vector<std::pair<const AuthoredValue*, Component*>> _components;
    std::vector<std::function<void()>> _deferred;
};

} // namespace Engine

#include "Scene/Templates.h"

#include "Scene/AssetReader.h"
#include "Scene/FrameCosts.h"
#include "Scene/TemplateReader.h"

namespace Engine {

const SceneObject& Templates::Get(const String& path) {
    if (const auto* known = _templates.Find(path)) {
        if (!*known) throw FormatException("The template " + path + " contains itself.");
        return **known;
    }
    const FrameCosts::Scope cost("read", path);
    const AuthoredFile file = ReadContent(path);
    _templates.Add(path, nullptr); // being read
    try {
        return *(_templates.Get(path) = TemplateReader(file, this).ReadRoot(file.Root()));
    } catch (...) {
        _templates.Remove(path);
        throw;
    }
}

void Templates::Forget(const String& path) {
    if (auto* known = _templates.Find(path)) _outdated.push_back(std::move(*known));
    _templates.Remove(path);
}

std::vector<std::unique_ptr<SceneObject>> Templates::ReadScene(const String& path) {
    const FrameCosts::Scope cost("read", path);
    const AuthoredFile file = ReadContent(path);
    return TemplateReader(file, this).ReadRoots(file.Root());
}

} // namespace Engine

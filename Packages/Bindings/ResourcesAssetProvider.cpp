#include "Bindings/ResourcesAssetProvider.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"

namespace Kvd::Mvvm {

// What stands behind the first folder of this name, without its ending; a path without such a folder as it is.
static String GetResourcePath(const String& path) {
    std::string_view rest = path;
    for (size_t end; (end = rest.find_first_of("/\\")) != rest.npos;) {
        const String folder = rest.substr(0, end);
        rest.remove_prefix(end + 1);
        if (folder.ToLower() != "resources") continue;
        const size_t dot = rest.find_last_of("./\\");
        const bool hasEnding = dot != rest.npos && rest[dot] == '.' && dot + 1 < rest.size();
        return rest.substr(0, hasEnding ? dot : rest.npos);
    }
    return path;
}

void* ResourcesAssetProvider::Load(const Type& type, const String& path) {
    const String resource = GetResourcePath(path);
    Application& application = Application::Get();
    try {
        if (type == TypeOf<SceneObject>()) return const_cast<SceneObject*>(&application.GetTemplates().Get(resource));
        return application.GetAssets().Load(type, resource);
    } catch (const IOException&) {
        LOG(Error, "Asset not found: {0}", resource);
        return nullptr;
    }
}

Async<void*> ResourcesAssetProvider::LoadAsync(const Type* type, String path, CancellationToken token) {
    co_await Application::Get().NextFrame(token);
    co_return Load(*type, path);
}

} // namespace Kvd::Mvvm

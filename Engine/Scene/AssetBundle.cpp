#include "Scene/AssetBundle.h"

#include "Files/Digest.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Files/Guid.h"
#include "Files/SystemError.h"
#include "Files/Zip.h"
#include "Scene/Application.h"
#include "Tasks/Workers.h"

#include <fstream>

namespace Engine {

void* FindAsset(const Type& type, const String& path) {
    Application& application = Application::Get();
    try {
        if (type == TypeOf<SceneObject>()) return const_cast<SceneObject*>(&application.GetTemplates().Get(path));
        return application.GetAssets().Load(type, path);
    } catch (const IOException&) {
        return nullptr;
    }
}

String AssetNameOf(std::string_view file) {
    const size_t dot = file.find_last_of("./");
    return dot != file.npos && file[dot] == '.' ? file.substr(0, dot) : file;
}

namespace {

constexpr size_t LargestBundle = size_t{1} << 30; // unpacked, in bytes

// The files are not synced to the disk: they last no longer than the bundle is loaded.
List<String> Unpack(std::string_view archive, const String& folder) {
    List<String> names;
    for (const auto& [name, bytes] : ReadZip(archive, LargestBundle)) {
        if (name.EndsWith("/")) continue;
        const String path = Files::PathBelow(folder, name);
        Files::CreateFolder(Files::FolderOf(path));
        if (!std::ofstream(path.CString(), std::ios::binary).write(bytes.data(), bytes.size()).flush())
            ThrowSystemError("write", path, errno);
        names.Add(name);
    }
    return names;
}

} // namespace

Async<std::shared_ptr<AssetBundle>> AssetBundle::LoadFromFile(String path) {
    const String unpacked = Folders::Current().cache + "/UnpackedBundles", folder = unpacked + "/" + NewGuid();
    static bool isSwept = false; // of what a killed process left behind
    if (!std::exchange(isSwept, true)) Files::Remove(unpacked);
    const auto unpack = [path, folder] {
        try {
            const Bytes archive = Files::Read(path);
            return std::pair(Md5::Of(archive), Unpack(archive, folder));
        } catch (...) {
            Files::Remove(folder);
            throw;
        }
    };
    const std::pair<String, List<String>> result = co_await Workers::Run(unpack);
    auto bundle = std::make_shared<AssetBundle>(folder, result.second);
    for (const String& name : bundle->assetNames())
        if (Application::Get().GetAssets().SetVersion(name, result.first))
            Application::Get().GetTemplates().Forget(name);
    co_return bundle;
}

AssetBundle::AssetBundle(String folder, const List<String>& files) : _folder(std::move(folder)) {
    MountContent(_folder);
    for (const String& file : files) _assetNames.Add(AssetNameOf(file));
}

AssetBundle::~AssetBundle() {
    UnmountContent(_folder);
    Guard([this] { Files::Remove(_folder); });
}

void* AssetBundle::LoadAsset(const Type& type, const String& name) const {
    return _assetNames.Contains(name) ? FindAsset(type, name) : nullptr;
}

Bytes AssetBundle::ReadFile(const String& name) const { return Files::Read(Files::PathBelow(_folder, name)); }

} // namespace Engine

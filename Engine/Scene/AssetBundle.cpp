#include "Scene/AssetBundle.h"

#include "Files/ContentFile.h"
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

// Calls `take` with one piece after the other.
template<class F> void ReadInPieces(ByteSource& source, F take) {
    std::array<char, 1 << 16> buffer;
    while (const size_t count = source.Read(buffer)) take(std::string_view(buffer.data(), count));
}

String DigestOf(const String& path) {
    Md5 digest;
    FileSource file(path);
    ReadInPieces(file, [&](std::string_view piece) { digest.Add(piece); });
    return digest.Finish();
}

// The files are not synced to the disk: they last no longer than the bundle is loaded.
List<String> Unpack(const String& archive, const String& folder) {
    List<String> names;
    ReadZipFile(archive, LargestBundle, [&](const String& name, ByteSource& file) {
        const String path = Files::PathBelow(folder, name);
        Files::CreateFolder(Files::FolderOf(path));
        std::ofstream unpacked(path.CString(), std::ios::binary);
        ReadInPieces(file, [&](std::string_view piece) { unpacked.write(piece.data(), piece.size()); });
        if (!unpacked.flush()) ThrowSystemError("write", path, errno);
        names.Add(name);
    });
    return names;
}

} // namespace

Async<std::shared_ptr<AssetBundle>> AssetBundle::LoadFromFile(String path) {
    const String unpacked = Folders::Current().cache + "/UnpackedBundles", folder = unpacked + "/" + NewGuid();
    static bool isSwept = false; // of what a killed process left behind
    if (!std::exchange(isSwept, true)) Files::Remove(unpacked);
    const auto unpack = [path, folder] {
        try {
            return std::pair(DigestOf(path), Unpack(path, folder));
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

Bytes AssetBundle::ReadFile(const String& name) const {
    constexpr size_t largestFile = 16 << 20; // files that are read as a whole describe other things, and are small
    return Files::Read(Files::PathBelow(_folder, name), largestFile);
}

} // namespace Engine

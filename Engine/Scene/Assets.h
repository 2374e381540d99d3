#pragma once
#include "Tasks/MainThread.h"
#include "Types/Handle.h"
#include "Types/List.h"
#include "Types/Registered.h"

namespace Engine {

// Registers a class as an asset type, which components can refer to by a content path without its extension:
//
//     static const AssetKind soundKind{Tag<Sound>()}; // in the class's source file
//
// Sound(path) reads one, or throws an error that names the file. Sound() stands in for one that can't be read.
struct AssetKind : Registered<AssetKind> {
    template<class T>
    explicit AssetKind(Tag<T>)
        : AssetKind(Tag<T>(), [](const String* path) -> std::shared_ptr<void> {
              return path ? std::make_shared<T>(*path) : std::make_shared<T>();
          }) {}
    template<class T>
    AssetKind(Tag<T>, std::shared_ptr<void> (*make)(const String* path))
        : Registered(String(FullName<T>())), type(&TypeOf<T>), make(make) {}

    static const AssetKind* Find(const Type& type);

    TypeFunction type;
    std::shared_ptr<void> (*make)(const String* path); // the stand-in without a path
};

// A cache of textures, fonts, sounds and other assets, each loaded on first use and then shared.
class Assets {
public:
    // Returns the asset. One that can't be read is reported once, and its fallback is returned; so is the fallback
    // without a path.
    template<class T> T& Get(const String& path) { return *static_cast<T*>(Get(TypeOf<T>(), path)); }
    void* Get(const Type& type, const String& path);
    // Like Get, but throws for an asset that can't be read.
    void* Load(const Type& type, const String& path);
    // Receives the errors that Get reports.
    UnhandledErrorHandler onError = ReportUnhandled;

    // Says which version of an asset's files is mounted. Returns false when that is known already. Otherwise the asset
    // is read again at the next request; objects that were handed out stay alive.
    bool SetVersion(const String& path, const String& version);

private:
    struct Asset {
        std::shared_ptr<void> object;
        std::exception_ptr error; // why it is only the stand-in
        bool isReported = false;
    };

    Asset& Find(const Type& type, const String& path);

    Map<const Type*, Map<String, Asset>> _assets;
    Map<String, String> _versions; // by path
    std::vector<std::shared_ptr<void>> _outdated;
};

// Returns the paths of the authored files below a folder of the content, sorted and without their endings.
List<String> ContentFilesBelow(const String& folder);

} // namespace Engine

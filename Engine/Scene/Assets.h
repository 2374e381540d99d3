#pragma once
#include "Text/Authored.h"
#include "Types/Handle.h"

namespace Engine {

// Says that components may refer to things of a class by their path in the content folder, without its ending:
//
//     static const AssetKind kind{Tag<Sound>()}; // in the class's source file
//
// Sound(path) reads one, or throws an error that names the file. Sound() stands in for one that can't be read.
struct AssetKind {
    template<class T>
    explicit AssetKind(Tag<T>)
        : AssetKind(&TypeOf<T>, [](const String* path) -> std::shared_ptr<void> {
              return path ? std::make_shared<T>(*path) : std::make_shared<T>();
          }) {}
    AssetKind(TypeFunction type, std::shared_ptr<void> (*make)(const String* path));

    static const AssetKind* Find(const Type& type);

    TypeFunction type;
    std::shared_ptr<void> (*make)(const String* path); // the stand-in without a path
    const AssetKind* next;
};

// Pictures, fonts, sounds and the like, each read when it is first asked for and then shared.
class Assets {
public:
    // One that can't be read is reported, and there is a stand-in from then on. Without a path it is the stand-in.
    template<class T> T& Get(const String& path) { return *static_cast<T*>(Get(TypeOf<T>(), path)); }
    void* Get(const Type& type, const String& path);

private:
    Map<const Type*, Map<String, std::shared_ptr<void>>> _assets;
};

// Reads authored files that refer to assets.
class AssetReader : public AuthoredReader {
public:
    using AuthoredReader::AuthoredReader;

protected:
    void ReadReference(const AuthoredValue& value, const Type& type, void* to) override;
};

// A file of the content folder, by its path without the ending.
AuthoredFile ReadContent(const String& path);

} // namespace Engine

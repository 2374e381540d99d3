#pragma once
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"

namespace Gameplay {

// Reads a described value from the content folder. Throws an error that names the file when it is missing or broken.
template<class T> T ReadConfig(const String& path) {
    const AuthoredFile file = ReadContent(path);
    return AuthoredReader(file).Read<T>(file.Root());
}

// Like ReadConfig, but returns nullptr for an empty or blank path.
template<class T> std::shared_ptr<T> ReadOptionalConfig(const String& path) {
    return path.IsNullOrEmpty() || path.Trim() == "" ? nullptr : std::make_shared<T>(ReadConfig<T>(path));
}

} // namespace Gameplay

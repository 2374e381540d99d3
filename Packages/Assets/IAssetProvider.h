#pragma once
#include "Types/Type.h"

namespace Kvd::Features::DLC::Providers {

// Loads assets by their path in the project, wherever they lie.
class IAssetProvider {
public:
    virtual ~IAssetProvider() = default;

    // nullptr when there is none.
    template<class T> T* LoadAsset(const String& path) { return static_cast<T*>(LoadAsset(TypeOf<T>(), path)); }
    virtual void* LoadAsset(const Type& type, const String& path) = 0;
};

// Those that the program is built with.
class IResourceAssetProvider : public IAssetProvider {};

} // namespace Kvd::Features::DLC::Providers

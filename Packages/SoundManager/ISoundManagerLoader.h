#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Type.h"

namespace Kvd::SoundManager::Internals {

// Loads the sound manager's configuration assets and clips, which it keeps alive. A missing one is nullptr.
struct ISoundManagerLoader {
    virtual ~ISoundManagerLoader() = default;

    template<class T> T* Load(const String& path) { return static_cast<T*>(Load(TypeOf<T>(), path)); }
    template<class T> Async<T*> LoadAsync(String path, CancellationToken token) {
        co_return static_cast<T*>(co_await LoadAsync(TypeOf<T>(), path, token));
    }

    virtual void* Load(const Type& type, const String& path) = 0;
    virtual Async<void*> LoadAsync(const Type& type, String path, CancellationToken token) = 0;
};

} // namespace Kvd::SoundManager::Internals

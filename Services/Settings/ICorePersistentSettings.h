#pragma once
#include "Streams/ReactiveProperty.h"

namespace Kvd::Ibo::UI::Root {

// What the player has set on this device; it lasts between runs.
class ICorePersistentSettings {
public:
    virtual ~ICorePersistentSettings() = default;

    // Volumes, from 0 to 1.
    virtual const ReactiveProperty<float>& sound() const = 0;
    virtual const ReactiveProperty<float>& music() const = 0;
    virtual const ReactiveProperty<float>& voiceover() const = 0;
    // Frames a second.
    virtual const ReactiveProperty<int32_t>& fps() const = 0;
};

} // namespace Kvd::Ibo::UI::Root

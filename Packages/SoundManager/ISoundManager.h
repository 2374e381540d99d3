#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Vector.h"

namespace Kvd::SoundManager {

// A sound that can be played, and changed while it plays. It falls silent when its last owner lets go of it.
struct ISoundEffectInstance {
    virtual ~ISoundEffectInstance() = default;

    // One clip of the sound, or any.
    virtual void Play(std::optional<int32_t> clipIndex = {}) = 0;
    virtual void Stop() = 0;
    virtual bool IsPlaying() const = 0;

    virtual void position(const Vector3& position) = 0; // in the world
    virtual void volume(float volume) = 0;              // from 0 to 1
    virtual void pitch(float pitch) = 0;                // as a factor of speed
};

struct ISoundEffect {
    virtual ~ISoundEffect() = default;

    // Once, to its end.
    virtual void Play(const Vector3& position) = 0;
};

// The sounds of the game by their ids.
struct ISoundManager {
    virtual ~ISoundManager() = default;

    // nullptr when there is none.
    virtual std::shared_ptr<ISoundEffect> GetEffect(String id) = 0;
    virtual Async<std::shared_ptr<ISoundEffectInstance>> GetEffectInstanceAsync(String id, CancellationToken token) = 0;
};

} // namespace Kvd::SoundManager

#pragma once
#include "SoundManager/Configuration/ISoundManagerConfiguration.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Vector.h"

namespace Engine {
class AudioListener;
}

namespace Kvd::SoundManager {

// One voice of a sound, which can be changed while it plays. Releasing the last pointer to it disposes it; that does
// not stop the sound.
struct ISoundEffectInstance {
    virtual ~ISoundEffectInstance() = default;

    // Does nothing while it is playing. The index counts for a sound with `hasMultipleClips`.
    virtual void Play(std::optional<int32_t> clipIndex = {}) = 0;
    virtual void Stop() = 0;
    // Returns false during the tail or fade that follows Stop.
    virtual bool IsPlaying() const = 0;
    // Returns whether it is played out, and not just paused or waiting for its start.
    virtual bool IsOver() const = 0;
    virtual bool loop() const = 0;

    virtual Vector3 position() const = 0; // in the world
    virtual void position(const Vector3& position) = 0;
    virtual float volume() const = 0; // from 0 to 1
    virtual void volume(float volume) = 0;
    virtual float pitch() const = 0; // as a factor of speed
    virtual void pitch(float pitch) = 0;

    virtual const TagSet& tags() const = 0;
    virtual void AddTag(const String& tag) = 0;
    virtual void RemoveTag(const String& tag) = 0;
};

struct ISoundEffect {
    virtual ~ISoundEffect() = default;

    // Plays it once, to its end.
    virtual void Play(const Vector3& position) = 0;
    virtual std::shared_ptr<ISoundEffectInstance> SpawnInstance() = 0;
};

// Plays the sounds of the game by their ids. Times are in seconds.
struct ISoundManager {
    virtual ~ISoundManager() = default;

    virtual ISoundManagerConfiguration& configuration() const = 0;

    // Loads a sound and its clips ahead of use.
    virtual void Prefetch(const String& id) = 0;
    // Reads long clips on a worker.
    virtual Async<> PrefetchAsync(String id) = 0;
    virtual bool IsPrefetched(const String& id) = 0;
    // Finds a sound by its id; GetEffect and GetEffectInstance return nullptr for an unknown one.
    virtual std::shared_ptr<ISoundEffect> GetEffect(String id) = 0;
    virtual std::shared_ptr<ISoundEffectInstance> GetEffectInstance(String id) = 0;
    virtual Async<std::shared_ptr<ISoundEffectInstance>> GetEffectInstanceAsync(String id, CancellationToken token) = 0;

    virtual void SetupListener(AudioListener& listener) = 0;

    // The volumes of tags, from 0 to 1. These throw a KeyNotFoundException for a tag that is not configured. The
    // player's settings are not among them: they act on the mixer.
    virtual float GetVolume(const String& tag) const = 0;
    virtual void SetVolume(float value) = 0;
    virtual void SetVolume(float value, const String& tag) = 0;
    void SetVolume(float value, const List<String>& tags) {
        for (const String& tag : tags) SetVolume(value, tag);
    }

    // Pauses what is playing; new sounds still start. A sound resumes once none of its tags is paused.
    virtual void PauseSoundSystem(float fadeOutTime) = 0;
    virtual void PauseSoundSystem(const String& tag, float fadeOutTime) = 0;
    void PauseSoundSystem(const List<String>& tags, float fadeOutTime) {
        for (const String& tag : tags) PauseSoundSystem(tag, fadeOutTime);
    }
    virtual void ResumeSoundSystem(float fadeInTime) = 0;
    virtual void ResumeSoundSystem(const String& tag, float fadeInTime) = 0;
    void ResumeSoundSystem(const List<String>& tags, float fadeInTime) {
        for (const String& tag : tags) ResumeSoundSystem(tag, fadeInTime);
    }

    // Frees the clips and sources of sounds that have no effect or instance.
    virtual void UnloadUnusedAssets() = 0;
    // Stops everything and empties the caches. Volumes and paused tags stay.
    virtual void Cleanup() = 0;
};

} // namespace Kvd::SoundManager

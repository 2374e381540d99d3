#pragma once
#include "SoundManager/Sources/AudioSourceWrapper.h"

namespace Kvd::SoundManager::Internals {

// A fixed number of sources, handed out in turn, on objects that survive scene loads. The sound manager owns all pools.
class AudioSourcePool final : public EngineObject {
public:
    AudioSourcePool(
        int32_t size, const String& name, SoundManagerImplementation& soundManager, bool allowRevoke = true);
    ~AudioSourcePool() override;

    // Returns the next source that is not in use. When all are, it interrupts the next one if it may, or else returns
    // nullptr.
    AudioSourceWrapper* GetNextAudioSource(std::shared_ptr<IAudioSourceOwner> owner);
    const std::vector<std::unique_ptr<AudioSourceWrapper>>& Sources() const { return _sourcePool; }

    // Marks it for the manager to destroy. Taking a source clears the mark.
    void Dispose() { _toDispose = true; }
    bool toDispose() const { return _toDispose; }

private:
    const Handle<SceneObject> _parentObject;
    std::vector<std::unique_ptr<AudioSourceWrapper>> _sourcePool;
    int32_t _index = -1;
    const bool _allowRevoke;
    bool _toDispose = false;
};

} // namespace Kvd::SoundManager::Internals

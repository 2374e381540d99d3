#include "SoundManager/Sources/AudioSourcePool.h"

#include "Scene/Application.h"

namespace Kvd::SoundManager::Internals {

static Handle<SceneObject> topLevelObject; // the parent of all pools

static SceneObject& GetTopLevelObject() {
    if (!topLevelObject) topLevelObject = &Application::Get().LastingScene().Add("ZZZ_SoundManagerPools");
    return *topLevelObject;
}

AudioSourcePool::AudioSourcePool(
    int32_t size, const String& name, SoundManagerImplementation& soundManager, bool allowRevoke)
    : _parentObject(&GetTopLevelObject().AddChild(name)), _allowRevoke(allowRevoke) {
    for (int32_t i = 0; i < size; i++)
        _sourcePool.push_back(std::make_unique<AudioSourceWrapper>("AudioSource", soundManager, *_parentObject));
}

AudioSourcePool::~AudioSourcePool() {
    _sourcePool.clear();
    if (_parentObject) _parentObject->DestroyNow();
    if (topLevelObject && topLevelObject->Children().empty()) topLevelObject->DestroyNow();
}

AudioSourceWrapper* AudioSourcePool::GetNextAudioSource(std::shared_ptr<IAudioSourceOwner> owner) {
    if (_sourcePool.empty() || !_parentObject) return nullptr;
    _toDispose = false;
    // When all are in use, the cursor comes round to the first candidate again.
    for (size_t tried = 0; tried <= _sourcePool.size(); tried++) {
        _index = (_index + 1) % _sourcePool.size();
        if (!_sourcePool[_index]->isUsed()) break;
    }
    AudioSourceWrapper& source = *_sourcePool[_index];
    if (source.isUsed() && !_allowRevoke) return nullptr;
    source.ResetSource(std::move(owner));
    return &source;
}

} // namespace Kvd::SoundManager::Internals

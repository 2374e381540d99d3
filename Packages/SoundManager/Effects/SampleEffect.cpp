#include "SoundManager/Effects/SampleEffect.h"

namespace Kvd::SoundManager::Internals {

std::shared_ptr<ISoundEffect> SampleEffect::Create(SampleEffectConfigurationData& configuration) {
    auto effect = std::make_shared<SampleEffect>(configuration);
    configuration.AddEffectReference();
    return {effect.get(), [effect](ISoundEffect*) {
        if (effect->_configuration) effect->_configuration->ReleaseEffectReference(nullptr);
    }};
}

void SampleEffect::Play(const Vector3& position) {
    if (!_configuration) return;
    if (_configuration->timingSettings.delayBeforePlay != 0) {
        const auto instance = SpawnInstance();
        instance->position(position);
        instance->Play();
    } else if (AudioSourceWrapper* source = _configuration->GetSource(shared_from_this())) {
        source->position(position);
        source->Play(_configuration->timingSettings.fadeInTime, 0);
        _configuration->OnPlay();
    }
}

std::shared_ptr<ISoundEffectInstance> SampleEffect::SpawnInstance() {
    return SampleEffectInstance::Create(*_configuration);
}

std::shared_ptr<ISoundEffectInstance> SampleEffectInstance::Create(SampleEffectConfigurationData& configuration) {
    auto instance = std::make_shared<SampleEffectInstance>(configuration);
    configuration.AddEffectReference();
    return {instance.get(), [instance](ISoundEffectInstance*) {
        if (instance->_configuration) instance->_configuration->ReleaseEffectReference(instance);
    }};
}

void SampleEffectInstance::Play(std::optional<int32_t> clipIndex) {
    if (IsPlaying() || !_configuration) return;
    OnDestroy();
    _source = _configuration->GetSource(shared_from_this());
    if (!_source) return;
    UpdateSource();
    if (duckingType() == DuckingType::Sender)
        _ducking.Schedule(_configuration->duckingSettings.DuckingDelay, [this] {
            if (CheckSource()) _source->InvokeDucking();
        });
    _start.Schedule(clipIndex ? 0 : _configuration->timingSettings.delayBeforePlay, [this, clipIndex] {
        if (!CheckSource() || !_configuration) return;
        _source->Play(_configuration->timingSettings.fadeInTime, clipIndex.value_or(0));
        _configuration->OnPlay();
    });
}

void SampleEffectInstance::Stop() {
    OnDestroy();
    if (CheckSource() && _configuration) _source->Stop(_configuration->timingSettings.fadeOutTime);
}

bool SampleEffectInstance::IsOver() const {
    return !CheckSource() || !(_start.IsScheduled() || (_source->isUsed() && !_source->isPlayingTail()));
}

void SampleEffectInstance::OnDestroy() {
    if (_start.IsScheduled() && CheckSource()) _source->Stop(0); // it may be reserved for ducking
    _start.Cancel();
    _ducking.Cancel();
}

void SampleEffectInstance::UpdateSource() {
    if (!CheckSource()) return;
    _source->tags = _tags;
    _source->position(_position);
    _source->volume(_volume.value_or(_source->volume()));
    if (_pitch) _source->source().pitch = *_pitch;
}

void SampleEffectInstance::position(const Vector3& position) {
    _position = position;
    if (CheckSource()) _source->position(position);
}

void SampleEffectInstance::volume(float volume) {
    _volume = volume;
    UpdateSource();
}

void SampleEffectInstance::pitch(float pitch) {
    _pitch = pitch;
    UpdateSource();
}

void SampleEffectInstance::AddTag(const String& tag) {
    _tags.Add(tag);
    UpdateSource();
}

void SampleEffectInstance::RemoveTag(const String& tag) {
    _tags.Remove(tag);
    UpdateSource();
}

} // namespace Kvd::SoundManager::Internals

#pragma once
#include "Core/SfxContext.h"

namespace Kvd::Features::Gameplay::SFX::Context {

// Names a sound that was started; none when there was nothing to play.
struct SfxEntityId {
    EntityId id;
};

// Plays a sound everywhere, at a place, or wherever an object goes; one clip of it, or any. Without a sound's id
// nothing happens.
SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, std::optional<int32_t> clipIndex = {});
SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Vector3& position);
SfxEntityId CreatePlaySfx(
    SfxContext& context, const String& id, std::optional<int32_t> clipIndex, const Vector3& position);
SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Handle<SceneObject>& transform);
SfxEntityId CreatePlaySfx(
    SfxContext& context, const String& id, std::optional<int32_t> clipIndex, const Handle<SceneObject>& transform);
// For so many seconds at most.
SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Vector3& position, float lifeTime);

// Once to its end, with nothing to change or to stop.
void CreatePlaySfxAndForget(SfxContext& context, const String& id);

// These know the sound as soon as it has been loaded.
bool IsPlaying(SfxContext& context, SfxEntityId id);
void SetVolume(SfxContext& context, SfxEntityId id, float volume);
void SetPitch(SfxContext& context, SfxEntityId id, float pitch);

// At the end of the pass.
void Stop(SfxContext& context, SfxEntityId id);

} // namespace Kvd::Features::Gameplay::SFX::Context

using Kvd::Features::Gameplay::SFX::Context::CreatePlaySfx;

#pragma once
#include "Core/SfxContext.h"

namespace Kvd::Features::Gameplay::SFX::Context {

// The id of a started sound; empty when nothing was played.
struct SfxEntityId {
    EntityId id;
};

// Play a sound in 2D, at a position, or following an object, with a given clip or a random one. An empty sound id
// plays nothing.
SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, std::optional<int32_t> clipIndex = {});
SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Vector3& position);
SfxEntityId CreatePlaySfx(
    SfxContext& context, const String& id, std::optional<int32_t> clipIndex, const Vector3& position);
SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Handle<SceneObject>& transform);
SfxEntityId CreatePlaySfx(
    SfxContext& context, const String& id, std::optional<int32_t> clipIndex, const Handle<SceneObject>& transform);
// Stops the sound after at most so many seconds.
SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Vector3& position, float lifeTime);

// Plays the sound once to its end; it can't be changed or stopped.
void CreatePlaySfxAndForget(SfxContext& context, const String& id);

// Reads or changes a sound that is playing. Changes take effect as soon as the sound has been loaded.
bool IsPlaying(SfxContext& context, SfxEntityId id);
void SetVolume(SfxContext& context, SfxEntityId id, float volume);
void SetPitch(SfxContext& context, SfxEntityId id, float pitch);

// Stops the sound at the end of the pass.
void Stop(SfxContext& context, SfxEntityId id);

} // namespace Kvd::Features::Gameplay::SFX::Context

using Kvd::Features::Gameplay::SFX::Context::CreatePlaySfx;

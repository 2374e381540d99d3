/*
 * Turns requests to play a sound into entities of the sfx context. The CreatePlaySfx overloads
 * build an entity with a new id and the sound id, add a position, a transform or a life time where
 * given, and return just the id. Later calls find the entity by that id and act on its sound
 * instance once it has one. CreatePlaySfxAndForget goes straight to the sound manager and makes no
 * entity, so it has no id to return.
 */
#include "Core/Sfx/PlaySfx.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Diagnostics/Log.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Features::Gameplay::SFX::Context {

namespace {

SfxEntity CreateSfxEntity(SfxContext& context, const String& id, std::optional<int32_t> clipIndex = {}) {
    const SfxEntity entity = context.CreateEntity();
    entity.Add<EntityIdComponent>(context.Get<SfxServiceLocatorComponent>().entityIdFactory->Create());
    entity.Add<SfxSoundIdComponent>(id);
    // Tests whether an index was given, not its value: clip 0 still gets the component, and
    // without an index the component is absent.
    if (clipIndex) entity.Add<SfxClipIndexComponent>(*clipIndex);
    return entity;
}

SfxEntityId IdOf(SfxEntity entity) { return {entity.Get<EntityIdComponent>().id}; }

// nullptr before it plays, and after.
ISoundEffectInstance* FindInstance(SfxContext& context, SfxEntityId id) {
    const SfxEntity entity = context.Find<EntityIdComponent>(id.id);
    return entity.Has<SfxInstanceComponent>() ? entity.Get<SfxInstanceComponent>().instance.get() : nullptr;
}

} // namespace

SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, std::optional<int32_t> clipIndex) {
    if (!id.IsNullOrEmpty()) return IdOf(CreateSfxEntity(context, id, clipIndex));
    LOG_AS(AppLogger, Warn, "Sfx sfxName is empty");
    return {};
}

SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Vector3& position) {
    return CreatePlaySfx(context, id, std::nullopt, position);
}
SfxEntityId CreatePlaySfx(
    SfxContext& context, const String& id, std::optional<int32_t> clipIndex, const Vector3& position) {
    // Checked before the entity is created, so that an empty sound id leaves nothing behind in the
    // context.
    if (id.IsNullOrEmpty()) return {};
    const SfxEntity entity = CreateSfxEntity(context, id, clipIndex);
    entity.Add<PositionComponent>(position);
    return IdOf(entity);
}

SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Handle<SceneObject>& transform) {
    return CreatePlaySfx(context, id, std::nullopt, transform);
}
SfxEntityId CreatePlaySfx(
    SfxContext& context, const String& id, std::optional<int32_t> clipIndex, const Handle<SceneObject>& transform) {
    if (id.IsNullOrEmpty()) return {};
    const SfxEntity entity = CreateSfxEntity(context, id, clipIndex);
    entity.Add<TransformComponent>(transform);
    return IdOf(entity);
}

SfxEntityId CreatePlaySfx(SfxContext& context, const String& id, const Vector3& position, float lifeTime) {
    const SfxEntity entity = CreateSfxEntity(context, id);
    entity.Add<PositionComponent>(position);
    entity.Add<SfxLifeTimeComponent>(lifeTime);
    return IdOf(entity);
}

void CreatePlaySfxAndForget(SfxContext& context, const String& id) {
    const auto& sounds = context.Get<SfxServiceLocatorComponent>().soundManager;
    // Does nothing without a sound manager or when GetEffect returns no effect.
    if (const auto effect = sounds ? sounds->GetEffect(id) : nullptr) effect->Play({});
}

bool IsPlaying(SfxContext& context, SfxEntityId id) {
    const ISoundEffectInstance* instance = FindInstance(context, id);
    // Also false while the entity has no instance yet, so false doesn't prove that the sound has
    // ended.
    return instance && instance->IsPlaying();
}

void SetVolume(SfxContext& context, SfxEntityId id, float volume) {
    if (ISoundEffectInstance* instance = FindInstance(context, id)) instance->volume(volume);
}

void SetPitch(SfxContext& context, SfxEntityId id, float pitch) {
    if (ISoundEffectInstance* instance = FindInstance(context, id)) instance->pitch(pitch);
}

void Stop(SfxContext& context, SfxEntityId id) {
    // Marks the entity instead of destroying it here, and does nothing when the id finds no
    // entity. Unlike volume and pitch, this doesn't need an instance.
    if (const SfxEntity entity = context.Find<EntityIdComponent>(id.id)) entity.Set<ToDeleteComponent>(true);
}

} // namespace Kvd::Features::Gameplay::SFX::Context

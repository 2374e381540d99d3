#include "Presentation/Hands/WeaponSFX.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "SoundManager/ISoundManager.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(WeaponSFX, BASE(Component) ACTIONS(PlayReloadSFX, PlayReloadPhaseSFX, PlaySFX))

void WeaponSFX::Init(SfxContext& context, const WeaponConfiguration& config) {
    _ctx = &context;
    for (const SoundAssetId& sound : config.assets().soundFireFPFX) _shotSounds.push_back({sound.id});
    for (const auto& [phase, sound] : config.assets().soundReloadFPFX)
        if (!sound.id.IsNullOrEmpty()) _reloadSFX.push_back(sound.id);
}

Vector3 WeaponSFX::SourcePoint() const {
    constexpr Vector3 offset{0, 0.5f, 0};
    return Object().transform.position() + Object().transform.rotation() * offset;
}

// A sound that loops goes on, and so does one that is still loading.
bool WeaponSFX::GoesOn(SfxEntityId id) const {
    const SfxEntity sound = _ctx->Find<EntityIdComponent>(id.id);
    return sound && (!sound.Has<SfxInstanceComponent>() || sound.Get<SfxInstanceComponent>().instance->loop());
}

void WeaponSFX::PlayShotSFX(float time) {
    _needToStop = false;
    _shotSfxTime = time;
    for (auto& [id, playing] : _shotSounds) {
        if (GoesOn(playing)) continue;
        Stop(*_ctx, playing);
        playing = CreatePlaySfx(*_ctx, id, SourcePoint());
    }
}

void WeaponSFX::StopShotSFX() {
    for (ShotSound& sound : _shotSounds)
        if (sound.playing.id != EntityId()) Stop(*_ctx, std::exchange(sound.playing, {}));
}

void WeaponSFX::Update() {
    if (_needToStop) StopShotSFX();
    if (_shotSfxTime <= 0)
        _needToStop = true;
    else
        _shotSfxTime -= Application::Get().GetTime().delta;
}

void WeaponSFX::PlayReloadSFX() {
    StopReloadSFX();
    PlayReloadPhaseSFX(0);
}

void WeaponSFX::StopReloadSFX() { Stop(*_ctx, std::exchange(_currentReloadSfxEntityId, {})); }

void WeaponSFX::PlayReloadPhaseSFX(int32_t phase) {
    if (_reloadSFX.size() > 1) LOG(Warn, "_reloadSFX more that 1");
    if (!_reloadSFX.empty()) _currentReloadSfxEntityId = CreatePlaySfx(*_ctx, _reloadSFX[0], phase, SourcePoint());
}

void WeaponSFX::PlaySFX(const String& id) const { CreatePlaySfx(*_ctx, id, SourcePoint()); }

} // namespace Gameplay

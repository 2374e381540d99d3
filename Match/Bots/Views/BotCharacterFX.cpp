#include "Bots/Views/BotCharacterFX.h"

#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Player.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Views/BotAnimations.h"
#include "Core/Views/IFirstPersonView.h"
#include "Diagnostics/Log.h"
#include "Models/Face.h"
#include "Scene/Application.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Gameplay {

DESCRIBE(BotCharacterFX::RandomSFX, FIELDS(soundId, minMaxPlayInterval))
DESCRIBE(BotCharacterFX, BASE(Component) FIELDS(hitSFX, dealingDamageSFX, deathSFX, deathExplodeSFX, randomSFXs,
                             customSFXs) ACTIONS(PlaySFX, PlayCameraShake, ShakeRoom, PlaySFXByIndex))

void BotCharacterFX::Init(Contexts& contexts) {
    _contexts = &contexts;
    _randomSFXCountdowns.resize(randomSFXs.Count());
    Interrupting("");
}

void BotCharacterFX::OnDisable() {
    _contexts = nullptr;
    StopRandomSFXs();
}

void BotCharacterFX::ResetCountdown(size_t index) const {
    const Vector2 interval = randomSFXs[index].minMaxPlayInterval;
    _randomSFXCountdowns[index] = Random::Range(interval.x, interval.y);
}

String BotCharacterFX::Interrupting(const String& soundId) const {
    for (size_t i = 0; i < _randomSFXCountdowns.size(); i++) ResetCountdown(i);
    return soundId;
}

void BotCharacterFX::Update() {
    constexpr float lengthOfVoice = 0.9f; // seconds
    for (size_t i = 0; i < _randomSFXCountdowns.size(); i++) {
        if ((_randomSFXCountdowns[i] -= Application::Get().GetTime().delta) > 0) continue;
        PlaySFX(randomSFXs[i].soundId);
        if (auto* face = Object().GetComponent<Face>()) face->Talk(lengthOfVoice);
        ResetCountdown(i);
    }
}

void BotCharacterFX::PlaySFX(const String& soundId) {
    if (_contexts) CreatePlaySfx(_contexts->sfx, soundId, Object().transform.position());
}

void BotCharacterFX::PlayCameraShake(const String& shakeId) {
    if (_contexts) CreateEvent<CameraShakeEventComponent>(_contexts->events, shakeId, Object().transform.position());
}

void BotCharacterFX::ShakeRoom() {
    if (!_contexts) return;
    if (const GameEntity player = GetActiveCharacter(_contexts->game); player.Has<FirstPersonViewComponent>())
        player.Get<FirstPersonViewComponent>().firstPersonView->Hit({0, -1, 0});
}

void BotCharacterFX::PlaySFXByIndex(int32_t index) {
    if (index >= 0 && index < customSFXs.Count()) return PlaySFX(customSFXs[index]);
    LOG(Warn, "PlaySFXByIndex. Index {0} out of bounds for {1}", index, Object().name);
}

// Takes the sound events of clips on a view that stays silent. Not used by the game.
struct BotCharacterSFXStub final : Component {
    void PlaySFX(const String&) {}
    void PlaySFXByIndex(int32_t) {}
    void ShotFired() {}
};
DESCRIBE(BotCharacterSFXStub, BASE(Component) ACTIONS(PlaySFX, PlaySFXByIndex, ShotFired))

// Names the effect that is played where the bot has died.
struct DeathFX final : Component, ICharacterDeathFX {
    String _nameFX;

    String nameFX() const override { return "Effects/" + _nameFX; }
};
DESCRIBE(DeathFX, BASE(Component) FIELDS(_nameFX))

} // namespace Gameplay

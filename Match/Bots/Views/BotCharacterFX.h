#pragma once
#include "Core/Contexts.h"
#include "Core/Views/HitViews.h"
#include "Scene/Component.h"

namespace Gameplay {

// A bot's sounds: those that the match asks for, its idle sounds, and those of the events in its clips.
class BotCharacterFX final : public Component, public IUpdate, public IBotCharacterFX {
public:
    struct RandomSFX {
        String soundId;
        Vector2 minMaxPlayInterval; // seconds
    };

    String hitSFX, dealingDamageSFX, deathSFX, deathExplodeSFX;
    List<RandomSFX> randomSFXs;
    List<String> customSFXs;

    // Starts the idle sounds. The view must be disabled before the contexts are destroyed.
    void Init(Contexts& contexts);
    void StopRandomSFXs() override { _randomSFXCountdowns.clear(); }

    // Asking for one of these keeps the idle sounds quiet for a new interval.
    String HitSFX() const override { return Interrupting(hitSFX); }
    String DealingDamageSFX() const override { return Interrupting(dealingDamageSFX); }
    String DeathSFX() const override { return Interrupting(deathSFX); }
    String DeathExplodeSFX() const override { return Interrupting(deathExplodeSFX); }

    // Plays a sound for an event of a clip.
    void PlaySFX(const String& soundId);
    void PlayCameraShake(const String& shakeId);
    // Felt in the whole room, and seen by the cameras of cutscenes, too.
    void ShakeRoom();
    void PlaySFXByIndex(int32_t index);

private:
    void Update() override;
    void OnDisable() override;
    void ResetCountdown(size_t index) const;
    String Interrupting(const String& soundId) const;

    Contexts* _contexts = nullptr;
    mutable std::vector<float> _randomSFXCountdowns;
};
DESCRIBED(BotCharacterFX::RandomSFX)
DESCRIBED(BotCharacterFX)

} // namespace Gameplay

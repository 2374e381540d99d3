#pragma once
#include "Core/Components/HUD.h"
#include "Core/Contexts.h"
#include "Hud/Elements/Widgets.h"

// What the screen shows when something happens to the player.
namespace Gameplay::HUD {

// Arcs that point to the player's attackers, one for each.
struct HitIndicatorsView final : Component {
    void Init(int32_t count);
    // Takes degrees clockwise from straight ahead. Shows nothing when all arcs are in use.
    void SetLastEnemyFireAngle(EntityId enemyId, float angle);

    Handle<TimedFade> itemSample;

private:
    void OnEnable() override;

    struct Arc {
        Handle<TimedFade> fade;
        EntityId enemyId;
    };

    std::vector<Arc> _arcs;
};
DESCRIBED(HitIndicatorsView)

// Plays the child that is named like a damage zone's bottomVfxId, if there is one.
struct BottomHitEffectContainerView final : Component {
    void Play(const String& id);
};
DESCRIBED(BottomHitEffectContainerView)

// A red rim that pulses at low health, and flares with a splash at each loss.
struct HitBloodView final : Component, IUpdate {
    void HandleFillCoefChanged(float health);
    void Update() override;

    Handle<CanvasGroup> effect;
    List<Handle<TimedFade>> splashes;
    Curve lowHealthAlpha, blinkingFrequency, blinkingAmplitude; // by the fraction of health
    Curve strengthByDamage;                                     // by the fraction that was lost
    float minIntervalForEffect = 3;                             // seconds in which only a larger loss flares again
    float hitFadeSpeed = 1, minBloodScale = 1, maxBloodScale = 3;

private:
    void OnEnable() override;
    void PlaySplash();

    float _health = 0, _hitHealth = 0, _lastHealthDelta = 0;
    double _lastFlareTime = 0;
    int32_t _youngestSplash = 0;
};
DESCRIBED(HitBloodView)

// Flashes for heals and revives, and rims that last as long as a buff.
struct HUDVFXView final : Component {
    void Play(HUDVFXType type);
    // Shows exactly the effects of these entities.
    void HandlePassiveBuffVfxs(const HUDGroup& effects);

    List<Handle<TimedFade>> vfxs;          // by HUDVFXType, without None
    List<Handle<SceneObject>> passiveVfxs; // by PassiveHUDVFXType, without None
};
DESCRIBED(HUDVFXView)

} // namespace Gameplay::HUD

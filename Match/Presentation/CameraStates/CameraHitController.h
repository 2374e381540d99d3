#pragma once
#include "Presentation/CameraStates/CameraState.h"

namespace Gameplay::Animation::Cameras {

// The offsets of one reaction to a hit, over its normalized time.
struct CameraHit {
    FloatSettings EnvironmentCameraFov;
    VectorSettings CameraPosition, CameraRotation, WeaponPosition, WeaponRotation;
};
DESCRIBED(CameraHit)

struct CameraHitParams {
    float angle = 0;          // the direction that it serves
    List<CameraHit> variants; // one is picked at random
};
DESCRIBED(CameraHitParams)

struct CameraHitConfig {
    List<CameraHitParams> cameraHitParams;
    float baseDuration = 0.4f;         // seconds
    float hitToHitLerpDuration = 0.1f; // of a cross-fade, and the least time between two reactions
};
DESCRIBED(CameraHitConfig)

// Turns hits from a direction into an additive layer for StatesFlow::Apply. The config must outlive it.
class CameraHitController {
public:
    // Factors on a reaction.
    struct Multipliers {
        float envFov = 0, cameraPos = 0, weaponPos = 0;
    };

    explicit CameraHitController(const CameraHitConfig& config);

    void PlayHit(float angleDegrees);
    // Advances the reactions. Returns nothing while none runs; the progress goes from 0 to 1.
    std::optional<StateParameters> GetCameraAdditiveStateParameters(float dt, float& normalizedTime);
    void Reset() { _current = _next = std::nullopt; }

    void InScope(bool value) { _inScope = value; }
    void InRunning(bool value) { _inRunning = value; }
    void UpdateScopeMultipliers(Multipliers value) { _scope = value; }
    void UpdateRunningMultipliers(Multipliers value) { _running = value; }
    void SetPVEModeMultiplier(float value) { _pveModeMultiplier = value; }

private:
    struct CameraHitInfo {
        const CameraHit *hitL, *hitR; // of the two directions around the hit
        float lerp;
        float time = 0;
    };

    CameraHitInfo FindClosestHitParams(float angleDegrees) const;
    float ProgressOf(const CameraHitInfo& hit) const;
    StateParameters Advance(CameraHitInfo& hit, float dt) const;

    const CameraHitConfig& _config;
    std::vector<const CameraHitParams*> _sorted; // by angle
    std::optional<CameraHitInfo> _current, _next;
    float _lerpTime = 0;
    bool _inScope = false, _inRunning = false;
    Multipliers _scope, _running;
    std::optional<float> _pveModeMultiplier;
};

} // namespace Gameplay::Animation::Cameras

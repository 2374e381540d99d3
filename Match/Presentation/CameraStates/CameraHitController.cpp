#include "Presentation/CameraStates/CameraHitController.h"

#include "Types/Describe.h"
#include "Types/Random.h"

namespace Gameplay::Animation::Cameras {

DESCRIBE(CameraHit, FIELDS(EnvironmentCameraFov, CameraPosition, CameraRotation, WeaponPosition, WeaponRotation))
DESCRIBE(CameraHitParams, FIELDS(angle, variants))
DESCRIBE(CameraHitConfig, FIELDS(cameraHitParams, baseDuration, hitToHitLerpDuration))

static void DampHit(StateParameters& hit, CameraHitController::Multipliers by, float weaponTurn) {
    hit.envFov *= by.envFov;
    hit.weaponPos *= by.weaponPos;
    hit.cameraPos *= by.cameraPos;
    hit.cameraRot *= by.cameraPos;
    hit.weaponRot = hit.weaponRot * Quaternion::Euler({weaponTurn, weaponTurn, weaponTurn});
}

CameraHitController::CameraHitController(const CameraHitConfig& config) : _config(config) {
    for (const CameraHitParams& entry : config.cameraHitParams) _sorted.push_back(&entry);
    std::ranges::stable_sort(_sorted, {}, &CameraHitParams::angle);
}

CameraHitController::CameraHitInfo CameraHitController::FindClosestHitParams(float angleDegrees) const {
    if (_sorted.empty()) throw InvalidOperationException("The CameraHitConfig has no directions.");
    const auto difference = [](float a, float b) { // more than -180, and 180 at most
        return a - b - 360 * std::ceil((a - b - 180) / 360);
    };
    size_t chosen = 0;
    float best = std::numeric_limits<float>::max();
    for (size_t i = 0; i < _sorted.size(); i++)
        if (const float past = difference(angleDegrees, _sorted[i]->angle); past >= 0 && past < best)
            std::tie(chosen, best) = std::pair(i, past);

    const CameraHitParams &left = *_sorted[chosen], &right = *_sorted[(chosen + 1) % _sorted.size()];
    const auto pick = [](const CameraHitParams& entry) {
        return &entry.variants[Random::Range(0, entry.variants.Count())];
    };
    const float span = difference(right.angle, left.angle);
    return {pick(left), pick(right), span == 0 ? 0 : std::clamp(best / span, 0.0f, 1.0f)};
}

void CameraHitController::PlayHit(float angleDegrees) {
    if (!_current) {
        _current = FindClosestHitParams(angleDegrees);
    } else if (_current->time >= _config.hitToHitLerpDuration) {
        _next = FindClosestHitParams(angleDegrees);
        _lerpTime = 0;
    }
}

float CameraHitController::ProgressOf(const CameraHitInfo& hit) const {
    return hit.time < _config.baseDuration ? hit.time / _config.baseDuration : 1;
}

StateParameters CameraHitController::Advance(CameraHitInfo& hit, float dt) const {
    hit.time += dt;
    const auto value = [&](auto CameraHit::* setting) {
        const auto left = (hit.hitL->*setting).GetValue(ProgressOf(hit), {}),
                   right = (hit.hitR->*setting).GetValue(ProgressOf(hit), {});
        return left + (right - left) * hit.lerp;
    };
    const Vector3 camera = value(&CameraHit::CameraPosition);
    return {.envFov = value(&CameraHit::EnvironmentCameraFov),
        .weaponPos = value(&CameraHit::WeaponPosition) - camera, // the weapon holds still while the camera moves
        .weaponRot = Quaternion::Euler(value(&CameraHit::WeaponRotation)),
        .cameraPos = camera,
        .cameraRot = value(&CameraHit::CameraRotation)};
}

std::optional<StateParameters> CameraHitController::GetCameraAdditiveStateParameters(float dt, float& normalizedTime) {
    normalizedTime = 0;
    if (!_current) return {};
    StateParameters result = Advance(*_current, dt);
    normalizedTime = ProgressOf(*_current);
    bool isOver = normalizedTime >= 1;
    if (_next) {
        const float fade = _config.hitToHitLerpDuration;
        result.Lerp(Advance(*_next, dt), _lerpTime < fade ? _lerpTime / fade : 1);
        normalizedTime = (normalizedTime + ProgressOf(*_next)) / 2;
        isOver |= (_lerpTime += dt) >= fade;
    }
    if (isOver) _current = std::exchange(_next, std::nullopt);

    if (_inScope)
        DampHit(result, _scope, _scope.weaponPos);
    else if (_inRunning)
        DampHit(result, _running, _running.cameraPos);
    if (const std::optional<float> mode = _pveModeMultiplier) DampHit(result, {*mode, *mode, *mode}, *mode);
    return result;
}

} // namespace Gameplay::Animation::Cameras

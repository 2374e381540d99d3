#include "Cutscenes/CutsceneProps.h"

#include "Animation/Animator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Physics/Casts.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Kvd::Features::Gameplay::Cutscenes {

DESCRIBE(CutsceneSound, BASE(Component) FIELDS(sfxId))
DESCRIBE(SubjectCamera, BASE(Component) FIELDS(track, offset, lookAt, freeDistance))

void CutsceneSound::OnEnable() {
    if (sfx) SFX::Context::CreatePlaySfxAndForget(*sfx, sfxId);
}

Quaternion SubjectCamera::FindFreeHeading(const Transform& subject) const {
    constexpr float radius = 0.8f;
    Quaternion best = subject.rotation();
    float bestDistance = 0;
    for (const float yaw : {0.f, 20.f, -20.f, 40.f, -40.f, 60.f, -60.f}) {
        if (bestDistance >= freeDistance) break;
        const Quaternion heading = subject.rotation() * Quaternion::Euler({0, yaw, 0});
        const Ray ray{subject.position() + Vector3{0, radius + 0.1f, 0}, heading * Vector3{0, 0, 1}};
        const RaycastHit hit = Physics::SphereCast(ray, radius, freeDistance, ::Common::LayerConsts::MoveMask);
        if (const float distance = hit.collider ? hit.distance : freeDistance; distance > bestDistance)
            std::tie(best, bestDistance) = std::pair(heading, distance);
    }
    return best;
}

void SubjectCamera::LateUpdate() {
    constexpr float clearance = 0.35f;
    const auto* director = Object().GetComponentInParents<Engine::Director>();
    if (!director || !director->IsPlaying()) return _heading.reset();
    for (const auto& candidate : director->Tracks()) {
        const auto* animator = dynamic_cast<const Animator*>(candidate->bound.Get());
        if (!animator || candidate->name != track) continue;
        const Transform& subject = animator->Object().transform;
        if (!_heading) _heading = FindFreeHeading(subject);
        const Vector3 focus = subject.position() + *_heading * lookAt, way = *_heading * (offset - lookAt);
        const RaycastHit wall =
            Physics::SphereCast({focus, way}, clearance, Length(way), ::Common::LayerConsts::ShootMask);
        Object().transform.position(focus + (wall.collider ? Normalize(way) * wall.distance : way));
        Object().transform.rotation(Quaternion::LookRotation(-way));
    }
}

} // namespace Kvd::Features::Gameplay::Cutscenes

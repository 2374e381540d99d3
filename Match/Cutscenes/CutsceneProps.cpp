#include "Cutscenes/CutsceneProps.h"

#include "Animation/Animator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Physics/Casts.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Kvd::Features::Gameplay::Cutscenes {

DESCRIBE(CutsceneSound, BASE(Component) FIELDS(sfxId))
DESCRIBE(SubjectCamera, BASE(Component) FIELDS(track, offset, lookAt, size))

void CutsceneSound::OnEnable() {
    if (sfx) SFX::Context::CreatePlaySfxAndForget(*sfx, sfxId);
}

void SubjectCamera::LateUpdate() {
    constexpr float clearance = 0.35f;
    const auto* director = Object().GetComponentInParents<Engine::Director>();
    if (!director || !director->IsPlaying()) return;
    for (const auto& candidate : director->Tracks()) {
        const auto* animator = dynamic_cast<const Animator*>(candidate->bound.Get());
        if (!animator || candidate->name != track) continue;
        const Transform& subject = animator->Object().transform;
        const Vector3 focus = subject.position() + subject.rotation() * lookAt * size;
        const Vector3 way = subject.rotation() * (offset - lookAt) * size;
        const RaycastHit wall =
            Physics::SphereCast({focus, way}, clearance, Length(way), ::Common::LayerConsts::ShootMask);
        Object().transform.position(focus + (wall.collider ? Normalize(way) * wall.distance : way));
        Object().transform.rotation(Quaternion::LookRotation(-way));
    }
}

} // namespace Kvd::Features::Gameplay::Cutscenes

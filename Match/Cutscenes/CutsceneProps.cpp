#include "Cutscenes/CutsceneProps.h"

#include "Animation/Animator.h"
#include "Cameras/VirtualCamera.h"
#include "Core/Sfx/PlaySfx.h"
#include "Physics/Casts.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Kvd::Features::Gameplay::Cutscenes {

DESCRIBE(CutsceneSound, BASE(Component) FIELDS(sfxId))
DESCRIBE(SubjectCamera, BASE(Component) FIELDS(track, offset, lookAt, freeDistance, farthestTurn, turnsSubject, company,
                            companyPlace, keepsSightFree, nearest))

void CutsceneSound::OnEnable() {
    if (sfx) SFX::Context::CreatePlaySfxAndForget(*sfx, sfxId);
}

// Returns how far back a camera can stand, times 1 to 3 for how much of the subject it sees from there.
static float RateView(Vector3 subject, Quaternion heading, float wantedDistance, float radius) {
    constexpr float halfWidth = 1.2f, thickness = 0.2f;
    using ::Common::LayerConsts;
    constexpr int32_t obstacles = LayerConsts::MoveMask | LayerConsts::MovementBanMask;
    const Vector3 focus = subject + Vector3{0, radius + 0.1f, 0}, direction = heading * Vector3{0, 0, 1};
    const RaycastHit wall = Physics::SphereCast({focus, direction}, radius, wantedDistance, obstacles);
    const float distance = wall.collider ? wall.distance : wantedDistance;
    const Vector3 eye = focus + direction * distance;
    float sight = 1;
    for (const float side : {-halfWidth, halfWidth}) {
        const Vector3 toSide = focus + heading * Vector3{side, 0, 0} - eye;
        sight += !Physics::SphereCast({eye, toSide}, thickness, Length(toSide), obstacles).collider;
    }
    return distance * sight;
}

// The subject's middle is free. What the camera looks at may lie within a wall beside it.
float SubjectCamera::FreeShare(Vector3 subject, Quaternion heading) const {
    const Vector3 middle{0, lookAt.y, 0}, toCamera = heading * offset - middle;
    const auto measure = [&](float clearance, int32_t obstacles) {
        const RaycastHit hit =
            Physics::SphereCast({subject + middle, toCamera}, clearance, Length(toCamera), obstacles);
        return hit.collider ? hit.distance / Length(toCamera) : 1;
    };
    using ::Common::LayerConsts;
    constexpr float clearance = 0.35f, armLength = 1;
    const float share = measure(clearance, LayerConsts::ShootMask);
    if (!keepsSightFree) return share;
    return std::min({share, measure(clearance, LayerConsts::MoveMask), measure(armLength, LayerConsts::PlayerMask)});
}

Quaternion SubjectCamera::FindFreeHeading(const Transform& subject) const {
    const Quaternion toCamera = Quaternion::LookRotation({offset.x, 0, offset.z});
    Quaternion best = subject.rotation();
    float bestRating = 0;
    for (float turn = 0; turn <= farthestTurn; turn += 20) {
        const float frontality = turnsSubject ? 1 : 1 - turn / 200; // seen from the side he hides half his face
        for (const float yaw : {turn, -turn}) {
            const Quaternion heading = subject.rotation() * Quaternion::Euler({0, yaw, 0}), side = heading * toCamera;
            // A body in a corner has no room on any side, but perhaps above it.
            float view = 0.01f + RateView(subject.position(), side, freeDistance, 0.8f);
            // A subject that is turned can face any side, so one is preferred where no leaves hang into the picture.
            if (turnsSubject) view += RateView(subject.position(), side, freeDistance, 1.3f);
            const float rating = view * frontality * FreeShare(subject.position(), heading);
            if (rating > bestRating) std::tie(best, bestRating) = std::pair(heading, rating);
        }
    }
    return best;
}

void SubjectCamera::Awake() {
    _givingBack = Application::Get().Frames(Phase::End).Subscribe([this] {
        for (const PosedCharacter& posed : _posed) {
            if (!posed.object) continue;
            posed.object->transform.position(posed.position);
            posed.object->transform.rotation(posed.rotation);
        }
        _posed.clear();
    });
}

void SubjectCamera::Pose(SceneObject& character, Vector3 position, Quaternion rotation) {
    _posed.emplace_back(&character, character.transform.position(), character.transform.rotation());
    character.transform.position(position);
    character.transform.rotation(rotation);
}

void SubjectCamera::LateUpdate() {
    const auto* director = Object().GetComponentInParents<Engine::Director>();
    if (!director || !director->IsPlaying()) return _heading.reset();
    for (const auto& candidate : director->Tracks()) {
        const auto* animator = dynamic_cast<const Animator*>(candidate->bound.Get());
        if (!animator || candidate->name != track) continue;
        Transform& subject = animator->Object().transform;
        if (!_heading) _heading = FindFreeHeading(subject);
        if (turnsSubject) Pose(animator->Object(), subject.position(), *_heading);
        if (!company.IsNullOrEmpty())
            for (const Animator* other : Application::Get().FindComponents<Animator>())
                if (other->Object().name == company)
                    Pose(other->Object(), subject.position() + *_heading * companyPlace, *_heading);
        const Vector3 focus = subject.position() + *_heading * lookAt,
                      middle = subject.position() + Vector3{0, lookAt.y, 0},
                      eye = subject.position() + *_heading * offset;
        const Vector3 way = (eye - middle) * FreeShare(subject.position(), *_heading);
        Object().transform.position(middle + way);
        if (nearest > 0)
            for (const auto& child : Object().Children()) child->activeSelf(Length(way) >= nearest);
        Object().transform.rotation(Quaternion::LookRotation(focus - Object().transform.position()));
        if (auto* camera = Object().GetComponent<VirtualCamera>())
            camera->focusDistance = Distance(Object().transform.position(), focus);
    }
}

} // namespace Kvd::Features::Gameplay::Cutscenes

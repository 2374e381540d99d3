#include "Animation/RigBuilder.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

#include <numbers>

namespace Engine {

DESCRIBE(LookAtChain, FIELDS(bones, target, axis))
DESCRIBE(RigLayer, FIELDS(weight, chains))
DESCRIBE(RigBuilder, BASE(Component) FIELDS(layers))

namespace {

// A part of the turn from one direction to another.
Quaternion TurnBetween(Vector3 from, Vector3 to, float t) {
    Vector3 axis = Cross(from, to);
    const float angle = std::atan2(Length(axis), Dot(from, to)) * 180 / std::numbers::pi_v<float>;
    // Straight back any way will do.
    if (angle > 179.99f) axis = Cross(from, std::abs(from.y) < 0.9f ? Vector3{0, 1, 0} : Vector3{0, 0, 1});
    return Quaternion::AngleAxis(angle * t, axis);
}

void LookAt(const LookAtChain& chain, float weight) {
    if (!chain.target || chain.bones.IsEmpty() || !chain.bones.Last()) return;
    const Transform& last = chain.bones.Last()->transform;
    const auto direction = [&] { return Normalize(last.rotation() * chain.axis); };
    const Vector3 start = direction(), straight = Normalize(chain.target->transform.position() - last.position());
    const Vector3 goal = TurnBetween(start, straight, weight) * start;
    for (int32_t i = 0; i < chain.bones.Count(); i++)
        if (const Handle<SceneObject>& bone = chain.bones[i]) {
            const float fraction = 1.0f / (chain.bones.Count() - i); // of what is left
            bone->transform.rotation(TurnBetween(direction(), goal, fraction) * bone->transform.rotation());
        }
}

} // namespace

void RigBuilder::OnEnable() {
    _frames = Application::Get().Frames(Phase::LateUpdate).Subscribe([this] { Turn(); });
}

void RigBuilder::OnDisable() {
    _frames.Dispose();
    TurnBack();
}

void RigBuilder::TurnBack() {
    // A bone that wasn't posed since must not turn further and further.
    for (const Bone& bone : _bones)
        if (bone.object && bone.object->transform.localRotation() == bone.turned)
            bone.object->transform.localRotation(bone.posed);
    _bones.clear();
}

void RigBuilder::Turn() {
    TurnBack();
    for (const RigLayer& layer : layers) {
        if (layer.weight <= 0) continue;
        for (const LookAtChain& chain : layer.chains) {
            for (const Handle<SceneObject>& bone : chain.bones)
                if (bone && std::ranges::find(_bones, bone, &Bone::object) == _bones.end())
                    _bones.push_back({bone, bone->transform.localRotation()});
            LookAt(chain, std::min(layer.weight, 1.0f));
        }
    }
    for (Bone& bone : _bones) bone.turned = bone.object->transform.localRotation();
}

} // namespace Engine

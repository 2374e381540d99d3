#include "SpringBone/SpringBone.h"

#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"

namespace Kvd::SpringBone {

DESCRIBE(SpringBoneSetupSimple, FIELDS(damping, elasticity, stiffness, inert, friction, radius))
DESCRIBE(SpringBoneSetupCurved, FIELDS(damping, elasticity, stiffness, inert, friction, radius))
DESCRIBE(SpringBone::SetupMode, VALUES(Simple, Curved))
DESCRIBE(SpringBone, BASE(Component) FIELDS(roots, exclusions, setupMode, simpleSetup, curvedSetup, gravity, force,
                         blendWeight, colliders, maxDistance, referenceObject))

void SpringBone::OnEnable() {
    _isSimulating = false;
    for (const Handle<SceneObject>& root : roots)
        if (root) AddBoneToTree(_boneTrees.emplace_back(BoneTree{root->transform.WorldToLocal()}), *root, -1, 0);
}

// A view that is used again must not start from the simulated pose.
void SpringBone::OnDisable() {
    if (_isSimulating) ResetTransforms();
    _boneTrees.clear();
}

void SpringBone::AddBoneToTree(BoneTree& tree, SceneObject& object, int32_t parentIndex, float length) const {
    const Transform& transform = object.transform;
    if (parentIndex >= 0) {
        length += Distance(transform.position(), object.Parent()->transform.position());
        tree.boneTotalLength = std::max(tree.boneTotalLength, length);
        tree.bones[parentIndex].childCount++;
    }
    const int32_t index = tree.bones.size();
    tree.bones.push_back({&object, parentIndex, 0, length, transform.localPosition(), transform.localRotation()});
    for (const auto& child : object.Children())
        if (!exclusions.Contains(Handle(child.get()))) AddBoneToTree(tree, *child, index, length);
}

// Before the animations, so that bones which no clip drives in this frame don't keep the simulated pose.
void SpringBone::Update() {
    if (_isSimulating) ResetTransforms();
}

void SpringBone::ResetTransforms() const {
    for (const BoneTree& tree : _boneTrees)
        for (const Bone& bone : tree.bones) {
            if (!bone.object) continue;
            bone.object->transform.localPosition(bone.animatedLocalPosition);
            bone.object->transform.localRotation(bone.animatedLocalRotation);
        }
}

void SpringBone::KeepAnimatedPose() {
    for (BoneTree& tree : _boneTrees)
        for (Bone& bone : tree.bones) {
            bone.animatedLocalPosition = bone.object->transform.localPosition();
            bone.animatedLocalRotation = bone.object->transform.localRotation();
        }
}

void SpringBone::ResetBones() {
    _objectPrevPosition = Object().transform.position();
    for (BoneTree& tree : _boneTrees)
        for (Bone& bone : tree.bones) {
            bone.position = bone.prevPosition = bone.object->transform.position();
            bone.hasCollision = false;
        }
}

bool SpringBone::IsCloseEnough() const {
    if (maxDistance < 0) return true;
    const Vector3 position = Object().transform.position();
    if (referenceObject) return Distance(referenceObject->transform.position(), position) < maxDistance;
    return std::ranges::any_of(Camera::All(), [&](const Camera* camera) {
        constexpr float size = 2; // metres that a figure may reach from its object into the picture
        const Matrix& toWorld = camera->Object().transform.LocalToWorld();
        const Vector3 offset = position - toWorld.Column(3);
        return Length(offset) < maxDistance && Dot(offset, toWorld.Column(2)) > -size;
    });
}

void SpringBone::LateUpdate() {
    constexpr float longestMove = 1; // metres in a frame; what moves farther was put there
    std::erase_if(_boneTrees, [](const BoneTree& tree) {
        return std::ranges::any_of(tree.bones, [](const Bone& bone) { return !bone.object; });
    });
    const bool wasSimulating = std::exchange(_isSimulating, blendWeight > 0 && IsCloseEnough());
    if (!_isSimulating) return;
    const Transform& own = Object().transform;
    if (!wasSimulating || Distance(own.position(), _objectPrevPosition) > longestMove) ResetBones();
    KeepAnimatedPose();

    const Vector3 objectMove = own.position() - std::exchange(_objectPrevPosition, own.position());
    const float objectScale = Length(own.LocalToWorld().Column(0));
    const bool isPaused = Application::Get().GetTime().delta == 0;
    for (BoneTree& tree : _boneTrees) {
        if (!isPaused) {
            Move(tree, objectMove, objectScale);
            Constrain(tree, objectScale);
        }
        Apply(tree);
    }
}

SpringBoneSetupSimple SpringBone::SetupAt(float at) const {
    if (setupMode == SetupMode::Simple) return simpleSetup;
    const auto& [damping, elasticity, stiffness, inert, friction, radius] = curvedSetup;
    return {damping.Evaluate(at), elasticity.Evaluate(at), stiffness.Evaluate(at), inert.Evaluate(at),
        friction.Evaluate(at), radius.Evaluate(at)};
}

void SpringBone::Move(BoneTree& tree, Vector3 objectMove, float objectScale) const {
    // The rest pose already hangs down by a part of the gravity.
    const Vector3 localGravity = Normalize(tree.rootWorldToLocalMatrix.TransformDirection(gravity)) * Length(gravity);
    const Vector3 down = Normalize(gravity), restGravity = tree.bones[0].object->transform.rotation() * localGravity;
    const Vector3 pull = (gravity - down * std::max(Dot(down, restGravity), 0.0f) + force) * objectScale;

    for (Bone& bone : tree.bones) {
        if (bone.parentIndex < 0) {
            bone.prevPosition = std::exchange(bone.position, bone.object->transform.position());
            continue;
        }
        bone.setup = SetupAt(tree.boneTotalLength > 0 ? bone.boneLength / tree.boneTotalLength : 0);
        const Vector3 velocity = bone.position - bone.prevPosition, carried = objectMove * bone.setup.inert;
        const float damping = std::exchange(bone.hasCollision, false)
                                  ? std::min(bone.setup.damping + bone.setup.friction, 1.0f)
                                  : bone.setup.damping;
        bone.prevPosition = bone.position + carried;
        bone.position += velocity * (1 - damping) + pull + carried;
    }
}

void SpringBone::Constrain(BoneTree& tree, float objectScale) const {
    for (Bone& bone : std::span(tree.bones).subspan(1)) {
        const Bone& parent = tree.bones[bone.parentIndex];
        const Vector3 animated = bone.object->transform.position() - parent.object->transform.position();
        const Vector3 rest = parent.position + animated;
        const float length = Length(animated);
        const float stiffness = std::lerp(1.0f, bone.setup.stiffness, std::min(blendWeight, 1.0f));

        bone.position += (rest - bone.position) * bone.setup.elasticity;
        if (const float leash = 2 * length * (1 - stiffness); stiffness > 0 && Distance(rest, bone.position) > leash)
            bone.position = rest + Normalize(bone.position - rest) * leash;
        for (const Handle<SpringBoneCollider>& collider : colliders)
            if (collider && collider->IsActive())
                bone.hasCollision |= collider->Collide(bone.position, bone.setup.radius * objectScale);
        if (bone.position != parent.position)
            bone.position = parent.position + Normalize(bone.position - parent.position) * length;
    }
}

void SpringBone::Apply(const BoneTree& tree) {
    for (const Bone& bone : std::span(tree.bones).subspan(1)) {
        const Bone& parent = tree.bones[bone.parentIndex];
        Transform& above = parent.object->transform;
        if (parent.childCount <= 1)
            above.rotation(FromToRotation(above.rotation() * bone.object->transform.localPosition(),
                               bone.position - parent.position) *
                           above.rotation());
        bone.object->transform.position(bone.position);
    }
}

} // namespace Kvd::SpringBone

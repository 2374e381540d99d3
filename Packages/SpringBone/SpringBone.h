#pragma once
#include "SpringBone/SpringBoneCollider.h"
#include "Types/Curve.h"
#include "Types/Matrix.h"

namespace Kvd::SpringBone {

// One setting for all bones of a spring. All members but the radius go from 0 to 1.
struct SpringBoneSetupSimple {
    float damping = 0.1f, elasticity = 0.1f, stiffness = 0.1f, inert = 0, friction = 0, radius = 0;
};
DESCRIBED(SpringBoneSetupSimple)

// Settings that change along the spring: the curves go from the root, at 0, to the farthest tip, at 1.
struct SpringBoneSetupCurved {
    Curve damping, elasticity, stiffness, inert, friction, radius;
};
DESCRIBED(SpringBoneSetupCurved)

// Lets chains of bones trail their animated pose: hair, tails, straps. Each bone is a verlet particle that takes one
// step a frame, after the animations.
class SpringBone final : public Component, public IUpdate, public ILateUpdate {
public:
    enum class SetupMode : int32_t { Simple, Curved };

    List<Handle<SceneObject>> roots, exclusions;
    SetupMode setupMode = SetupMode::Simple;
    SpringBoneSetupSimple simpleSetup;
    SpringBoneSetupCurved curvedSetup;
    Vector3 gravity, force; // in world space, in metres a step
    float blendWeight = 1;
    List<Handle<SpringBoneCollider>> colliders;
    float maxDistance = -1;              // beyond it the bones rest; negative for no limit
    Handle<SceneObject> referenceObject; // that the distance is measured to; without one, any camera that faces it

private:
    struct Bone {
        Handle<SceneObject> object;
        int32_t parentIndex, childCount = 0;
        float boneLength; // from the root, along the chain
        Vector3 animatedLocalPosition;
        Quaternion animatedLocalRotation;
        Vector3 position, prevPosition;
        bool hasCollision = false;
        SpringBoneSetupSimple setup; // in this frame
    };
    struct BoneTree {
        Matrix rootWorldToLocalMatrix;
        float boneTotalLength = 0;
        std::vector<Bone> bones; // parents first
    };

    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void LateUpdate() override;

    void AddBoneToTree(BoneTree& tree, SceneObject& object, int32_t parentIndex, float length) const;
    bool IsCloseEnough() const;
    void ResetTransforms() const;
    void ResetBones();
    void KeepAnimatedPose();
    SpringBoneSetupSimple SetupAt(float paramsFactor) const;
    void Move(BoneTree& tree, Vector3 objectMove, float objectScale) const;
    void Constrain(BoneTree& tree, float objectScale) const;
    static void Apply(const BoneTree& tree);

    std::vector<BoneTree> _boneTrees;
    Vector3 _objectPrevPosition;
    bool _isSimulating = false;
};
DESCRIBED(SpringBone::SetupMode)
DESCRIBED(SpringBone)

} // namespace Kvd::SpringBone

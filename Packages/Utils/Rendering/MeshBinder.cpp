#include "Utils/Rendering/MeshBinder.h"

#include "Diagnostics/Log.h"
#include "Render/MeshRenderer.h"
#include "Utils/Scene/GameObjectExtensions.h"

namespace Utils::MeshBinder {

List<Handle<SceneObject>> BindToSkeleton(
    SceneObject& object, SceneObject& skeletonRoot, SceneObject* lightingAnchorOverrideRoot) {
    const Map<String, SceneObject*> bones = GetBonesMap(skeletonRoot);
    List<Handle<SceneObject>> bound;
    const auto add = [&](Renderer& renderer) {
        renderer.probeAnchor = lightingAnchorOverrideRoot;
        bound.Add(&renderer.Object());
    };
    const std::vector<MeshRenderer*> plain = object.GetComponentsInChildren<MeshRenderer>();
    for (SkinnedMeshRenderer* renderer : object.GetComponentsInChildren<SkinnedMeshRenderer>()) add(*renderer);
    for (MeshRenderer* renderer : plain) {
        const SceneObject* parent = renderer->Object().Parent();
        SceneObject* const* bone = parent ? bones.Find(parent->name) : nullptr;
        if (!bone) continue;
        renderer->Object().SetParent(*bone);
        add(*renderer);
    }
    ReplaceBones(object, skeletonRoot, bones);
    return bound;
}

Map<String, SceneObject*> GetBonesMap(SceneObject& source) {
    Map<String, SceneObject*> bones;
    source.ForEach([&](SceneObject& bone) {
        if (!bones.Contains(bone.name)) bones.Add(bone.name, &bone);
    });
    return bones;
}

void ReplaceBones(SceneObject& targetObject, SceneObject& sourceObject, const Map<String, SceneObject*>& bones) {
    for (SkinnedMeshRenderer* renderer : targetObject.GetComponentsInChildren<SkinnedMeshRenderer>(true)) {
        SceneObject* root = bones.Get(renderer->rootBone ? renderer->rootBone->name : "");
        for (Handle<SceneObject>& bone : renderer->bones) {
            if (!bone) continue;
            if (!bones.Contains(bone->name))
                LOG_AS(MeshBinderLogger, Warn, "Cannot find bone {0} from target skin {1} in source bounes hash",
                    bone->name, renderer->Object().name);
            const SceneObject* known = bone.Get();
            while (known && !bones.Contains(known->name)) known = known->Parent();
            bone = known ? bones.Get(known->name) : nullptr;
        }
        renderer->rootBone = root;
        renderer->Object().SetParent(&sourceObject);
    }
}

void ReplaceParentBones(SceneObject& targetObject, SceneObject& sourceObject) {
    for (MeshRenderer* renderer : targetObject.GetComponentsInChildren<MeshRenderer>(true)) {
        SceneObject& object = renderer->Object();
        object.SetParent(object.Parent() ? FindTransform(sourceObject, object.Parent()->name) : nullptr, false);
    }
}

bool ChangeParentAndAssignBasePartBonesToRenderer(SkinnedMeshRenderer& renderer, SceneObject& skeleton) {
    List<Handle<SceneObject>> bones;
    Handle<SceneObject> root;
    for (const Handle<SceneObject>& bone : renderer.bones) {
        SceneObject* same = bone ? FindTransformInChildren(skeleton, bone->name) : nullptr;
        if (!same) break;
        if (!root && renderer.rootBone && same->name == renderer.rootBone->name) root = same;
        bones.Add(same);
    }
    if (bones.IsEmpty() || bones.Count() != renderer.bones.Count()) {
        LOG_AS(MeshBinderLogger, Warn, "Bone Mismatch , check bone hierarchy ");
        return false;
    }
    renderer.bones = std::move(bones);
    renderer.rootBone = root;
    renderer.Object().SetParent(&skeleton);
    return true;
}

} // namespace Utils::MeshBinder

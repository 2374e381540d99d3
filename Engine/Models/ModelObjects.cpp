#include "Models/ModelObjects.h"

#include "Animation/Bone.h"
#include "Physics/Collider.h"

namespace Engine::Modelling {

namespace {

template<class T> T& EnsureComponent(SceneObject& object) {
    T* found = object.GetComponent<T>();
    return found ? *found : object.AddComponent<T>();
}

} // namespace

void BuildModelObjects(
    SceneObject& owner, const ModelData& model, bool hasBones, int32_t solidLayer, List<Handle<SceneObject>>& objects) {
    List<Handle<SceneObject>> unused = std::exchange(objects, {});
    const auto add = [&](const String& name, int32_t bone, Vector3 position) -> SceneObject& {
        const bool isOnBone = hasBones && bone >= 0;
        SceneObject& parent = isOnBone ? *objects[bone] : owner;
        const auto* same = std::ranges::find_if(unused,
            [&](const Handle<SceneObject>& old) { return old && old->name == name && old->Parent() == &parent; });
        SceneObject& object = same != unused.end() ? **same : parent.AddChild(name);
        unused.Remove(objects.Add(&object));
        object.layer(owner.layer());
        object.transform.localPosition(isOnBone ? position - model.bones[bone].position : position);
        return object;
    };

    for (const ModelData::Joint& joint : model.bones) {
        if (!hasBones) break;
        SceneObject& object = add(joint.name, joint.parent, joint.position);
        EnsureComponent<Bone>(object).rest = object.transform.localPosition();
    }
    for (const ModelData::Anchor& mark : model.marks) {
        Transform& place = add(mark.name, mark.bone, mark.position).transform;
        place.localRotation(mark.rotation);
        place.localScale({mark.scale, mark.scale, mark.scale});
    }
    for (const ModelData::Solid& solid : model.solids) {
        SceneObject& object = add(solid.name, solid.bone, solid.position);
        object.transform.localRotation(solid.rotation);
        object.layer(solid.layer.value_or(solidLayer < 0 ? owner.layer() : solidLayer));
        Collider& collider = EnsureComponent<Collider>(object);
        collider.size(solid.size);
        collider.radius(solid.radius);
    }
    for (const Handle<SceneObject>& old : unused)
        if (old) old->DestroyNow();
}

} // namespace Engine::Modelling

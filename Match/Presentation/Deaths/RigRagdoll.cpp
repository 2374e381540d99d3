#include "Presentation/Deaths/RigRagdoll.h"

#include "Physics/Collider.h"
#include "Scene/SceneObject.h"
#include "SpringBone/SpringBone.h"

namespace Gameplay::Animation {

namespace {

struct Limb {
    int32_t bone;
    Aabb bounds = Aabb::Empty();
    float volume = 0;
};

// Those that are too small to matter, or that springs move, stay with their parents.
std::vector<Limb> FindLimbs(const Figure& figure) {
    constexpr size_t mostBodies = 8;
    const Model& model = *figure.model;
    std::vector<Limb> limbs;
    std::vector<int32_t> carriers; // for each bone, the one whose limb it belongs to
    const auto springs = figure.Object().GetComponentsInChildren<Kvd::SpringBone::SpringBone>(true);
    for (int32_t bone = 0; bone < std::ssize(model.data.bones); bone++) {
        limbs.push_back({bone});
        const int32_t parent = model.data.bones[bone].parent;
        const bool hangsOnSpring = parent >= 0 && carriers[parent] != parent;
        const bool isSprung = std::ranges::any_of(
            springs, [&](const auto* spring) { return spring->roots.Contains(figure.objects[bone]); });
        carriers.push_back(isSprung || hangsOnSpring ? carriers[parent] : bone);
    }
    for (const Vertex& vertex : model.GetMeshes(Modelling::DetailCount - 1, Palette::Default()).body.Data().vertices) {
        Limb& limb = limbs[carriers[size_t(vertex.uv.y)]];
        limb.bounds.Add(vertex.position);
        const Vector3 size = limb.bounds.size();
        limb.volume = size.x * size.y * size.z;
    }
    std::erase_if(limbs, [](const Limb& limb) { return limb.volume < 0.002f; });
    std::ranges::stable_sort(limbs, std::greater(), &Limb::volume);
    if (limbs.size() > mostBodies) limbs.erase(limbs.begin() + mostBodies, limbs.end());
    std::ranges::sort(limbs, {}, &Limb::bone);
    return limbs;
}

} // namespace

List<Handle<Rigidbody>> RigRagdoll(const Figure& figure) {
    constexpr float wholeMass = 10; // kg; the forces of weapons are tuned to it
    constexpr float fill = 0.7f;    // of the bounds, so that neighbouring limbs don't push each other apart
    const std::vector<Limb> limbs = FindLimbs(figure);
    List<Handle<Rigidbody>> bodies;
    for (const Limb& limb : limbs) {
        SceneObject& bone = *figure.objects[limb.bone];
        if (!bone.GetComponent<Collider>()) {
            Collider& collider = bone.AddComponent<Collider>();
            collider.center(limb.bounds.center() - figure.model->data.bones[limb.bone].position);
            collider.size(limb.bounds.size() * fill);
        }
        Rigidbody* above = bone.Parent()->GetComponentInParents<Rigidbody>();
        Rigidbody& body = bone.AddComponent<Rigidbody>();
        body.isKinematic = true;
        body.mass = wholeMass / limbs.size();
        body.angularDrag = 2;
        if (above || !bodies.IsEmpty()) bone.AddComponent<Joint>().connectedBody = above ? above : bodies[0];
        bodies.Add(&body);
    }
    return bodies;
}

} // namespace Gameplay::Animation

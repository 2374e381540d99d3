#pragma once
#include "Physics/BulletTypes.h"
#include "Physics/ContactPairs.h"
#include "Streams/Observable.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

namespace Engine::Physics {

// The enabled colliders and bodies of all scenes, with a bounding-box tree for each layer. It runs the physics steps.
// Only the sources of this folder use it.
class World {
public:
    static World& Get();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    // The collider's leaf is updated before the next query.
    void MarkChanged(Collider& collider);

    void Add(Rigidbody& body);
    void Remove(Rigidbody& body);

    ContactPairs& contacts() { return _contacts; }

    // Calls visit(collider) for the solid colliders whose leaves touch the bounds, in no fixed order.
    template<class F> void ForEachNear(const Aabb& bounds, int32_t layers, F&& visit) {
        for (const btDbvtNode* leaf : FindLeavesNear(bounds, layers)) visit(*static_cast<Collider*>(leaf->data));
    }

    // Calls visit(collider) for the solid colliders whose leaves the bounds touch on their way, nearer ones first.
    // `visit` may shorten the length.
    template<class F>
    void ForEachAlong(const Aabb& bounds, Vector3 direction, const float& length, int32_t layers, F&& visit) {
        const auto invert = [](float value) { return std::abs(value) < 1e-20f ? 1e20f : 1 / value; };
        const btVector3 inverse(invert(direction.x), invert(direction.y), invert(direction.z));
        const btVector3 min = ToBullet(bounds.min), max = ToBullet(bounds.max);
        Walk(layers, direction, [&](const btDbvtVolume& node) {
            const btVector3 a = (node.Mins() - max) * inverse, b = (node.Maxs() - min) * inverse;
            float enter = 0, leave = length;
            for (int32_t i = 0; i < 3; i++) {
                enter = std::max(enter, std::min(a[i], b[i]));
                leave = std::min(leave, std::max(a[i], b[i]));
            }
            return enter <= leave;
        }, visit);
    }

private:
    World();
    ~World();

    template<class Touches, class F> void Walk(int32_t layers, Vector3 direction, Touches&& touches, F&& visit) {
        UpdateChanged();
        for (uint32_t left = layers; left; left &= left - 1)
            if (const btDbvtNode* root = _trees[std::countr_zero(left)].m_root) _stack.push_back(root);
        const btVector3 forward = ToBullet(direction);
        while (!_stack.empty()) {
            const btDbvtNode* node = _stack.back();
            _stack.pop_back();
            if (!touches(node->volume)) continue;
            if (node->isleaf()) {
                visit(*static_cast<Collider*>(node->data));
                continue;
            }
            const bool isSecondFarther =
                (node->childs[0]->volume.Center() - node->childs[1]->volume.Center()).dot(forward) < 0;
            _stack.push_back(node->childs[isSecondFarther]);
            _stack.push_back(node->childs[!isSecondFarther]);
        }
    }

    // The result is valid until the next query.
    std::span<const btDbvtNode*> FindLeavesNear(const Aabb& bounds, int32_t layers);
    void UpdateChanged();
    void UpdateLeaf(Collider& collider);
    void RemoveLeaf(Collider& collider);
    void CountMember(int32_t change);
    void Step(float seconds);
    void FindTriggerOverlaps(std::vector<Contact>& found);

    std::array<btDbvt, 32> _trees;
    std::array<int32_t, 32> _insertions{}; // since each tree was last rebuilt
    uint32_t _grownTrees = 0;              // a bit for each that has new leaves since the last query
    std::vector<const btDbvtNode*> _stack, _queue;
    std::vector<Collider*> _changed; // nullptr where a collider was removed
    std::map<int64_t, Collider*> _triggers;
    std::vector<Rigidbody*> _bodies;
    std::unique_ptr<class Simulation> _simulation; // only while a body is dynamic
    ContactPairs _contacts;
    int64_t _lastSerial = 0;
    int32_t _memberCount = 0;
    Disposable _steps; // only while there are members, which never outlive the application
};

} // namespace Engine::Physics

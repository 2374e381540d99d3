#include "Physics/World.h"

#include "Physics/CharacterController.h"
#include "Physics/Layers.h"
#include "Physics/Penetration.h"
#include "Physics/Rigidbody.h"
#include "Physics/Simulation.h"
#include "Scene/Application.h"

namespace Engine::Physics {

namespace {

// A leaf is this much larger than its collider, so that small moves leave the tree alone. In metres.
constexpr float LeafMargin = 0.15f, MostLeafReach = 0.4f;

// Four values that are compared in one instruction. The last one is padding.
using IntegerLanes = int32_t __attribute__((vector_size(16)));
using FloatLanes = float __attribute__((vector_size(16)));
FloatLanes Lanes(const btVector3& vector) { return {vector.x(), vector.y(), vector.z(), vector.w()}; }

bool SetsOffTriggers(const Collider& collider) {
    const Rigidbody* body = collider.Body();
    return body ? body->detectsCollisions : collider.As<CharacterController>() != nullptr;
}

} // namespace

World::World() = default;
World::~World() = default;

World& World::Get() {
    static World world;
    return world;
}

void World::Add(Collider& collider) {
    collider._serial = ++_lastSerial;
    MarkChanged(collider);
    CountMember(1);
}

void World::Remove(Collider& collider) {
    if (collider._serial == 0) return;
    if (collider._changedIndex >= 0) _changed[std::exchange(collider._changedIndex, -1)] = nullptr;
    RemoveLeaf(collider);
    const int64_t serial = std::exchange(collider._serial, 0);
    _triggers.erase(serial);
    CountMember(-1);
    _contacts.Remove(collider, serial);
}

void World::MarkChanged(Collider& collider) {
    if (collider._changedIndex >= 0) return;
    collider._changedIndex = static_cast<int32_t>(_changed.size());
    _changed.push_back(&collider);
}

void World::Add(Rigidbody& body) {
    _bodies.push_back(&body);
    CountMember(1);
}

void World::Remove(Rigidbody& body) {
    if (!std::erase(_bodies, &body)) return;
    if (_simulation) _simulation->Remove(body);
    CountMember(-1);
}

void World::CountMember(int32_t change) {
    _memberCount += change;
    if (_memberCount == 0) {
        _steps = {};
        _simulation = nullptr;
        _changed.clear();
        _insertions = {};
    } else if (_memberCount == change) {
        _steps = Application::Get().Frames(Phase::Physics).Subscribe([this](float seconds) {
            Guard([&] { Step(seconds); });
        });
    }
}

// Walks the trees breadth first and without branches on the boxes, so that the processor tests many nodes at once.
std::span<const btDbvtNode*> World::FindLeavesNear(const Aabb& bounds, int32_t layers) {
    UpdateChanged();
    if (std::ssize(_queue) <= 2 * _memberCount) _queue.resize(4 * _memberCount + 1); // more than all nodes
    const btDbvtNode **const first = _queue.data(), **leavesEnd = first, **end = first;
    const FloatLanes min = Lanes(ToBullet(bounds.min)), max = Lanes(ToBullet(bounds.max));
    const auto addIfTouched = [&](const btDbvtNode* node) {
        const auto touches = (Lanes(node->volume.Mins()) <= max) & (Lanes(node->volume.Maxs()) >= min);
        *end = node;
        // Of a leaf these are no nodes, which does no harm.
        for (const btDbvtNode* child : node->childs) __builtin_prefetch(child);
        end += __builtin_reduce_and(touches | IntegerLanes{0, 0, 0, -1}) & 1;
    };
    for (uint32_t left = layers; left; left &= left - 1)
        if (const btDbvtNode* root = _trees[std::countr_zero(left)].m_root) addIfTouched(root);
    for (const btDbvtNode** next = first; next != end; next++) {
        const btDbvtNode* node = *next;
        if (node->isleaf()) {
            *leavesEnd++ = node;
        } else {
            addIfTouched(node->childs[0]);
            addIfTouched(node->childs[1]);
        }
    }
    return {first, leavesEnd};
}

void World::UpdateChanged() {
    _stack.clear(); // a visitor may have thrown
    if (_changed.empty()) return;
    for (Collider* collider : _changed)
        if (collider) UpdateLeaf(*collider);
    _changed.clear();
    // Inserting a level's boxes row by row gives a deep tree, so it is rebuilt when many of its leaves are new.
    for (uint32_t left = std::exchange(_grownTrees, 0); left; left &= left - 1) {
        const int32_t layer = std::countr_zero(left);
        if (_insertions[layer] < std::max(32, _trees[layer].m_leaves / 2)) continue;
        _trees[layer].optimizeTopDown(8);
        _insertions[layer] = 0;
    }
}

void World::UpdateLeaf(Collider& collider) {
    collider._changedIndex = -1;
    const Aabb bounds = collider.Bounds();
    const int32_t layer = collider.Object().layer();
    // A box that is not finite would spoil those of its ancestors in the tree.
    const bool isInTree = !collider.isTrigger() && std::isfinite(Dot(bounds.size(), bounds.size()));
    if (!isInTree || layer != collider._leafLayer) RemoveLeaf(collider);
    if (collider.isTrigger()) _triggers.emplace(collider._serial, &collider);
    if (!isInTree) return;

    auto volume = btDbvtVolume::FromMM(ToBullet(bounds.min), ToBullet(bounds.max));
    if (collider._leaf) {
        if (collider._leaf->volume.Contain(volume)) return;
        // What has left its leaf is likely to move on the same way, so the new leaf reaches ahead.
        btVector3 ahead = volume.Center() - collider._leaf->volume.Center();
        if (ahead.length2() > MostLeafReach * MostLeafReach) ahead *= MostLeafReach / ahead.length();
        _trees[layer].update(collider._leaf, volume, ahead, LeafMargin);
        return;
    }
    volume.Expand({1e-3f, 1e-3f, 1e-3f});
    collider._leaf = _trees[layer].insert(volume, &collider);
    collider._leafLayer = layer;
    _insertions[layer]++;
    _grownTrees |= 1u << layer;
    _triggers.erase(collider._serial);
}

void World::RemoveLeaf(Collider& collider) {
    if (collider._leaf) _trees[collider._leafLayer].remove(std::exchange(collider._leaf, nullptr));
}

void World::Step(float seconds) {
    std::vector<Contact> found;
    if (std::ranges::all_of(_bodies, &Rigidbody::isKinematic)) {
        _simulation = nullptr;
    } else {
        if (!_simulation) _simulation = std::make_unique<Simulation>();
        _simulation->Step(_bodies, seconds, found);
    }
    FindTriggerOverlaps(found);
    _contacts.Update(std::move(found));
}

void World::FindTriggerOverlaps(std::vector<Contact>& found) {
    UpdateChanged();
    for (const auto& [serial, trigger] : _triggers) {
        const RoundedBox& shape = trigger->Shape();
        ForEachNear(shape.Bounds(), MetLayers(trigger->Object().layer()), [&](Collider& other) {
            if (&other.Object() == &trigger->Object() || !SetsOffTriggers(other)) return;
            if (_contacts.IsIgnored(*trigger, other) || !Penetration(other.Shape(), shape)) return;
            found.push_back({.first = trigger, .second = &other, .isTrigger = true});
        });
    }
}

} // namespace Engine::Physics

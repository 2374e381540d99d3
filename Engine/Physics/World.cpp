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
constexpr float LeafMargin = 0.15f;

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

void World::UpdateChanged() {
    _stack.clear(); // a visitor may have thrown
    if (_changed.empty()) return;
    for (Collider* collider : _changed)
        if (collider) UpdateLeaf(*collider);
    _changed.clear();
    // Inserting a level's boxes row by row gives a deep tree, so it is rebuilt when many of its leaves are new.
    for (size_t layer = 0; layer < _trees.size(); layer++) {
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
    const bool isInTree = !collider.isTrigger() && std::isfinite(Length(bounds.size()));
    if (!isInTree || layer != collider._leafLayer) RemoveLeaf(collider);
    if (collider.isTrigger()) _triggers.emplace(collider._serial, &collider);
    if (!isInTree) return;

    auto volume = btDbvtVolume::FromMM(ToBullet(bounds.min), ToBullet(bounds.max));
    if (collider._leaf) {
        _trees[layer].update(collider._leaf, volume, LeafMargin);
        return;
    }
    volume.Expand({1e-3f, 1e-3f, 1e-3f});
    collider._leaf = _trees[layer].insert(volume, &collider);
    collider._leafLayer = layer;
    _insertions[layer]++;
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

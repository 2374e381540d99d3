#pragma once
#include "Physics/Contacts.h"

namespace Engine::Physics {

// Two colliders that touch in a physics step. The normal and the impulse are those that the first one receives.
struct Contact {
    Collider *first = nullptr, *second = nullptr;
    bool isTrigger = false;
    Vector3 point, normal, impulse;
};

// Compares each step's contacts with those of the step before, and calls ITrigger and ICollision in serial order.
// Each enter is followed by exactly one exit.
class ContactPairs {
public:
    void Update(std::vector<Contact> contacts);
    // Ends the contacts of a collider that was disabled, and forgets which colliders it ignores.
    void Remove(const Collider& collider, int64_t serial);

    void SetIgnored(const Collider& a, const Collider& b, bool isIgnored);
    bool IsIgnored(const Collider& a, const Collider& b) const;

private:
    using Key = std::pair<int64_t, int64_t>; // serials, the lower one first
    enum class Change { Enter, Stay, Exit };
    struct Pair {
        Contact contact;
        int32_t firstLayer, secondLayer;
    };

    void Notify(const Pair& pair, Change change);
    void EndRemoved();

    std::map<Key, Pair> _open;
    std::vector<int64_t> _removed; // serials of colliders that callbacks have disabled
    bool _isNotifying = false;
    std::vector<std::pair<int32_t, int32_t>> _ignored; // instance ids, sorted
};

} // namespace Engine::Physics

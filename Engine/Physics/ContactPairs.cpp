#include "Physics/ContactPairs.h"

#include "Physics/Rigidbody.h"
#include "Physics/World.h"
#include "Scene/SceneObject.h"
#include "Tasks/MainThread.h"

namespace Engine::Physics {

namespace {

template<class T> std::pair<T, T> Ordered(T a, T b) { return {std::min(a, b), std::max(a, b)}; }

// Calls the active components of the collider's object, and those of its body's.
template<class I, class F> void CallReceivers(const Collider& collider, F&& call) {
    const auto callOn = [&](const SceneObject& object) {
        for (size_t i = 0; i < object.Components().size(); i++) {
            const Component& component = *object.Components()[i];
            if (I* receiver = component.IsActive() ? component.As<I>() : nullptr) Guard([&] { call(*receiver); });
        }
    };
    const Rigidbody* body = collider.Body();
    callOn(collider.Object());
    if (body && &body->Object() != &collider.Object()) callOn(body->Object());
}

} // namespace

void IgnoreCollision(Collider& a, Collider& b, bool ignore) {
    World::Get().contacts().SetIgnored(a, b, ignore);
    for (const Collider* collider : {&a, &b})
        if (Rigidbody* body = collider->Body()) body->WakeUp();
}

void ContactPairs::SetIgnored(const Collider& a, const Collider& b, bool isIgnored) {
    const auto key = Ordered(a.InstanceId(), b.InstanceId());
    const auto found = std::ranges::lower_bound(_ignored, key);
    const bool isListed = found != _ignored.end() && *found == key;
    if (isIgnored && !isListed) _ignored.insert(found, key);
    if (!isIgnored && isListed) _ignored.erase(found);
}

bool ContactPairs::IsIgnored(const Collider& a, const Collider& b) const {
    return std::ranges::binary_search(_ignored, Ordered(a.InstanceId(), b.InstanceId()));
}

void ContactPairs::Update(std::vector<Contact> contacts) {
    std::map<Key, Contact> current;
    for (const Contact& contact : contacts)
        current.emplace(Ordered(contact.first->serial(), contact.second->serial()), contact);

    _isNotifying = true;
    for (auto open = _open.begin(); open != _open.end();) {
        if (current.contains(open->first)) {
            ++open;
            continue;
        }
        Notify(open->second, Change::Exit);
        open = _open.erase(open);
    }
    for (const auto& [key, contact] : current) {
        if (key != Ordered(contact.first->serial(), contact.second->serial())) continue; // disabled by a callback
        const auto [open, isNew] =
            _open.emplace(key, Pair{contact, contact.first->Object().layer(), contact.second->Object().layer()});
        if (isNew || contact.isTrigger) Notify(open->second, isNew ? Change::Enter : Change::Stay);
    }
    EndRemoved();
}

void ContactPairs::Remove(const Collider& collider, int64_t serial) {
    const int32_t id = collider.InstanceId();
    std::erase_if(_ignored, [id](const auto& key) { return key.first == id || key.second == id; });
    _removed.push_back(serial);
    if (!std::exchange(_isNotifying, true)) EndRemoved();
}

void ContactPairs::EndRemoved() {
    // The callbacks may remove more.
    for (size_t i = 0; i < _removed.size(); i++)
        std::erase_if(_open, [this, serial = _removed[i]](const auto& open) {
            if (open.first.first != serial && open.first.second != serial) return false;
            Notify(open.second, Change::Exit);
            return true;
        });
    _removed.clear();
    _isNotifying = false;
}

void ContactPairs::Notify(const Pair& pair, Change change) {
    const Contact& contact = pair.contact;
    const auto notifySide = [&](Collider& collider, Collider& other, int32_t otherLayer, float sign) {
        if (contact.isTrigger)
            return CallReceivers<ITrigger>(collider, [&](ITrigger& receiver) {
                if (change == Change::Enter) receiver.OnTriggerEnter(other);
                if (change == Change::Stay) receiver.OnTriggerStay(other);
                if (change == Change::Exit) receiver.OnTriggerExit(other);
            });
        const Collision collision{other, otherLayer, contact.point, contact.normal * sign, contact.impulse * sign};
        CallReceivers<ICollision>(collider, [&](ICollision& receiver) {
            if (change == Change::Enter) receiver.OnCollisionEnter(collision);
            if (change == Change::Exit) receiver.OnCollisionExit(collision);
        });
    };
    notifySide(*contact.first, *contact.second, pair.secondLayer, 1);
    notifySide(*contact.second, *contact.first, pair.firstLayer, -1);
}

} // namespace Engine::Physics

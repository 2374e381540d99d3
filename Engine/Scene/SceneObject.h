#pragma once
#include "Scene/Component.h"
#include "Scene/Transform.h"

namespace Engine {

class Scene;

// A named thing in a scene, with a place, components and children. An object that belongs to no scene is a template: it
// never wakes, and copies are made from it.
class SceneObject final : public EngineObject {
public:
    explicit SceneObject(String name = "") : name(std::move(name)), transform(*this) {}
    ~SceneObject() override;

    String name;
    String tag; // a free label for scripts; absent when untagged
    Transform transform;

    // Layer from 0 to 31. It decides which cameras draw the object and what its colliders meet.
    int32_t layer() const { return _layer; }
    void layer(int32_t value);

    // The names from the root down, joined by "/".
    String Path() const;

    // activeSelf is its own switch; IsActive also needs all parents to be active.
    bool activeSelf() const { return _isActiveSelf; }
    void activeSelf(bool value);
    bool IsActive() const { return _isActive; }

    SceneObject* Parent() const { return _parent; }
    // Keeps its world pose or its local pose. Without a parent it becomes a root of its scene.
    void SetParent(SceneObject* parent, bool keepWorldTransform = true);

    const std::vector<std::unique_ptr<SceneObject>>& Children() const { return _children; }
    SceneObject& AddChild(std::unique_ptr<SceneObject> child);
    SceneObject& AddChild(String childName) { return AddChild(std::make_unique<SceneObject>(std::move(childName))); }
    // Finds a child by name, or by names joined by "/"; returns nullptr when there is none.
    SceneObject* FindChild(std::string_view path) const;

    // Index of the object among its parent's children. An index out of range means the nearest one.
    int32_t siblingIndex() const;
    void siblingIndex(int32_t index);

    // The scene of its root; nullptr for a template.
    Scene* GetScene() const;
    // Returns whether it is in a scene, and neither it nor a parent is being destroyed.
    bool LivesOn() const;

    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
    template<class T, class... A> T& AddComponent(A&&... arguments) {
        return static_cast<T&>(AddComponent(std::make_unique<T>(std::forward<A>(arguments)...)));
    }
    Component& AddComponent(std::unique_ptr<Component> component);

    // The first component that is a T, also as an interface, in order of adding; nullptr when there is none.
    template<class T> T* GetComponent() const {
        for (const auto& component : _components)
            if (T* found = component->As<T>()) return found;
        return nullptr;
    }
    // Like GetComponent, but throws when there is none.
    template<class T> T& RequireComponent() const {
        if (T* found = GetComponent<T>()) return *found;
        ThrowMissing(FullName<T>());
    }
    // Like GetComponent, searching this object and then its parents.
    template<class T> T* GetComponentInParents() const {
        for (const SceneObject* object = this; object; object = object->_parent)
            if (T* found = object->GetComponent<T>()) return found;
        return nullptr;
    }
    // Returns all such components of this object and its descendants, depth first.
    template<class T> std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const {
        std::vector<T*> found;
        FindComponents(found, includeInactive);
        return found;
    }
    template<class T> void FindComponents(std::vector<T*>& found, bool includeInactive = false) const {
        if (!includeInactive && !_isActive) return;
        for (const auto& component : _components)
            if (T* wanted = component->As<T>()) found.push_back(wanted);
        for (const auto& child : _children) child->FindComponents(found, includeInactive);
    }
    // Calls the function for this object and all descendants.
    template<class F> void ForEach(F&& call) {
        call(*this);
        for (const auto& child : _children) child->ForEach(call);
    }
    template<class F> void ForEach(F&& call) const {
        call(*this);
        for (const auto& child : _children) std::as_const(*child).ForEach(call);
    }

    // Makes it a root of this scene.
    void MoveTo(Scene& scene, bool keepWorldTransform = true);

    // Destroys it with its descendants, at the end of the frame or now. Until then it works as before, and descendants
    // may still be moved elsewhere.
    void Destroy();
    void DestroyNow();

private:
    friend class Scene;
    friend class Component;
    friend class Application;

    using Siblings = std::vector<std::unique_ptr<SceneObject>>;

    [[noreturn]] void ThrowMissing(std::string_view component) const;
    void MoveTo(SceneObject* parent, Scene* scene, bool keepWorldTransform);
    bool IsTemplate() const;
    Siblings* FindSiblings() const;
    std::unique_ptr<SceneObject> TakeOut();
    void TellHierarchyChanged(void (IHierarchyChanged::*call)()) const;
    void UpdateActivity();
    void SetActivity(bool isParentActive, std::vector<Component*>& changed);
    void End();

    SceneObject* _parent = nullptr;
    Scene* _scene = nullptr; // of a root
    Siblings _children;
    std::vector<std::unique_ptr<Component>> _components;
    int32_t _layer = 0;
    bool _isActiveSelf = true, _isActive = false, _hasEnded = false;
};
DESCRIBED(SceneObject)

// Returns the name and the class for messages: "Start (SceneObject)".
String ToText(const SceneObject& object);

} // namespace Engine

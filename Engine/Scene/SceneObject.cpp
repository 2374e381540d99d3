#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(SceneObject, FIELDS(name, tag) PROPERTIES(layer, activeSelf))

SceneObject::~SceneObject() {
    // On a template only tasks can be left.
    for (const auto& component : _components) component->End();
}

String ToText(const SceneObject& object) { return object.name + " (SceneObject)"; }

String SceneObject::Path() const { return _parent ? _parent->Path() + "/" + name : name; }

void SceneObject::ThrowMissing(std::string_view component) const {
    throw InvalidDataException(Path() + " has no " + ShortName(component) + ".");
}

void SceneObject::layer(int32_t value) {
    _layer = value & 31;
    transform.NotifyWatchers();
}

void SceneObject::activeSelf(bool value) {
    _isActiveSelf = value;
    UpdateActivity();
}

SceneObject& SceneObject::AddChild(std::unique_ptr<SceneObject> child) {
    SceneObject& added = *_children.emplace_back(std::move(child));
    added._parent = this;
    added.transform.MarkChanged();
    if (_hasEnded) added.End();
    added.UpdateActivity();
    TellHierarchyChanged(&IHierarchyChanged::ChildrenChanged);
    return added;
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    const size_t end = path.find('/');
    for (const auto& child : _children)
        if (child->name == path.substr(0, end))
            return end == std::string_view::npos ? child.get() : child->FindChild(path.substr(end + 1));
    return nullptr;
}

bool SceneObject::IsTemplate() const { return _parent ? _parent->IsTemplate() : !_scene && !_hasEnded; }

bool SceneObject::LivesOn() const {
    if (_hasEnded || !(_parent ? _parent->LivesOn() : _scene && !_scene->_hasEnded)) return false;
    const std::vector<EngineObject*>& marked = Application::Get()._marked;
    return std::ranges::find(marked, static_cast<const EngineObject*>(this)) == marked.end();
}

Scene* SceneObject::GetScene() const { return _parent ? _parent->GetScene() : _scene; }

SceneObject::Siblings* SceneObject::FindSiblings() const {
    return _parent ? &_parent->_children : _scene ? &_scene->_roots : nullptr;
}

int32_t SceneObject::siblingIndex() const {
    const Siblings* siblings = FindSiblings();
    if (!siblings) return 0;
    // From the end: the child that was added last often goes first.
    const auto found =
        std::find_if(siblings->rbegin(), siblings->rend(), [this](auto& sibling) { return sibling.get() == this; });
    return static_cast<int32_t>(siblings->rend() - found) - 1;
}

void SceneObject::siblingIndex(int32_t index) {
    Siblings* siblings = FindSiblings();
    if (!siblings || (!IsTemplate() && !LivesOn())) return;
    const auto from = siblings->begin() + siblingIndex();
    const auto to = siblings->begin() + std::clamp<int32_t>(index, 0, static_cast<int32_t>(siblings->size()) - 1);
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    if (_parent) _parent->TellHierarchyChanged(&IHierarchyChanged::ChildrenChanged);
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldTransform) {
    if (parent == _parent) return;
    for (const SceneObject* above = parent; above; above = above->_parent)
        if (above == this) throw ArgumentException("An object can't stand below itself: " + Path(), "parent");
    Scene* scene = GetScene();
    if (!parent && !scene) throw InvalidOperationException("A template has no scene to be a root of: " + Path());
    MoveTo(parent, parent ? nullptr : scene, keepWorldTransform);
}

void SceneObject::MoveTo(Scene& scene, bool keepWorldTransform) {
    if (_scene != &scene) MoveTo(nullptr, &scene, keepWorldTransform);
}

void SceneObject::MoveTo(SceneObject* parent, Scene* scene, bool keepWorldTransform) {
    if (!FindSiblings()) throw InvalidOperationException("A template belongs to whoever holds it: " + Path());
    // A parent that is only marked for destruction still takes children.
    const auto hasTargetEnded = [&] {
        for (const SceneObject* above = parent; above; above = above->_parent)
            if (above->_hasEnded) return true;
        const Scene* const target = parent ? parent->GetScene() : scene;
        return !target || target->_hasEnded;
    };
    if (_hasEnded || (!IsTemplate() && hasTargetEnded()))
        throw ObjectDisposedException("What is destroyed can't be moved, and takes nothing in: " + Path());
    const Matrix toWorld = keepWorldTransform ? transform.LocalToWorld() : Matrix();
    const Quaternion rotation = keepWorldTransform ? transform.rotation() : Quaternion();
    // It is in a scene all the time: only a real change of activity is reported.
    const bool wasActive = _isActive;
    SceneObject* const formerParent = _parent;
    std::unique_ptr<SceneObject> taken = TakeOut();
    _parent = parent;
    _scene = scene;
    FindSiblings()->push_back(std::move(taken));
    transform.MarkChanged();
    if (keepWorldTransform) transform.PlaceInWorld(toWorld, rotation);
    UpdateActivity();
    // Components that wake or sleep by the move have been notified of that.
    if (wasActive && _isActive) {
        std::vector<const SceneObject*> moved;
        ForEach([&](const SceneObject& object) { moved.push_back(&object); });
        for (const SceneObject* object : moved) object->TellHierarchyChanged(&IHierarchyChanged::ParentChanged);
    }
    if (formerParent) formerParent->TellHierarchyChanged(&IHierarchyChanged::ChildrenChanged);
    if (parent) parent->TellHierarchyChanged(&IHierarchyChanged::ChildrenChanged);
}

void SceneObject::TellHierarchyChanged(void (IHierarchyChanged::*call)()) const {
    for (size_t i = 0; i < _components.size(); i++)
        if (auto* receiver = _components[i]->IsActive() ? _components[i]->As<IHierarchyChanged>() : nullptr)
            Guard([&] { (receiver->*call)(); });
}

std::unique_ptr<SceneObject> SceneObject::TakeOut() {
    Siblings& siblings = *FindSiblings();
    const auto found = siblings.begin() + siblingIndex();
    std::unique_ptr<SceneObject> object = std::move(*found);
    siblings.erase(found);
    return object;
}

Component& SceneObject::AddComponent(std::unique_ptr<Component> component) {
    Component& added = *_components.emplace_back(std::move(component));
    added.JoinObject(*this);
    if (_hasEnded) added.End();
    added.Wake();
    added.UpdateActivity();
    return added;
}

void SceneObject::UpdateActivity() {
    // One list for all, or each change would allocate memory: what the calls below change in turn is appended.
    static std::vector<Component*> changed;
    const size_t first = changed.size();
    SetActivity(_parent ? _parent->_isActive : _scene && !_scene->_hasEnded, changed);
    const size_t end = changed.size();
    // All components wake before any is enabled. Whatever the calls destroy stays in memory until the frame ends.
    for (size_t i = first; i < end; i++) changed[i]->Wake();
    for (size_t i = first; i < end; i++) changed[i]->UpdateActivity();
    changed.resize(first);
}

void SceneObject::SetActivity(bool isParentActive, std::vector<Component*>& changed) {
    const bool isActive = isParentActive && _isActiveSelf && !_hasEnded;
    if (_isActive == isActive) return;
    _isActive = isActive;
    for (const auto& component : _components) changed.push_back(component.get());
    for (const auto& child : _children) child->SetActivity(isActive, changed);
}

void SceneObject::Destroy() {
    if (_hasEnded) return;
    if (IsTemplate()) return DestroyNow();
    Application::Get()._marked.push_back(this);
}

void SceneObject::DestroyNow() {
    if (_hasEnded) return;
    if (!FindSiblings()) throw InvalidOperationException("A template belongs to whoever holds it: " + Path());
    End();
    ForEach([](SceneObject& object) {
        for (const auto& component : object._components) component->ClearHandles();
        object.ClearHandles();
    });
    SceneObject* const formerParent = _parent;
    Application::Get()._destroyed.push_back(TakeOut());
    _parent = nullptr;
    _scene = nullptr;
    if (formerParent) formerParent->TellHierarchyChanged(&IHierarchyChanged::ChildrenChanged);
}

void SceneObject::End() {
    if (std::exchange(_hasEnded, true)) return;
    UpdateActivity();
    for (size_t i = 0; i < _components.size(); i++) _components[i]->End();
    for (size_t i = 0; i < _children.size(); i++) _children[i]->End();
}

} // namespace Engine

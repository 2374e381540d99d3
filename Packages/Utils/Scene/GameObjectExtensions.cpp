#include "Utils/Scene/GameObjectExtensions.h"

namespace Utils {

namespace {

SceneObject* Find(SceneObject& object, std::string_view name, bool includeInactive) {
    if (object.name == name) return &object;
    for (const auto& child : object.Children())
        if (includeInactive || child->activeSelf())
            if (SceneObject* found = Find(*child, name, includeInactive)) return found;
    return nullptr;
}

void CopyPlace(const Transform& from, Transform& to) {
    to.localPosition(from.localPosition());
    to.localRotation(from.localRotation());
    to.localScale(from.localScale());
}

} // namespace

SceneObject& SetLayerRecursively(SceneObject& object, int32_t layer) {
    object.layer(layer);
    for (const auto& child : object.Children())
        if (child->activeSelf()) SetLayerRecursively(*child, layer);
    return object;
}

SceneObject* GetDirectChild(const SceneObject& object, std::string_view name) {
    for (const auto& child : object.Children())
        if (child->name == name) return child.get();
    return nullptr;
}

SceneObject* GetChildWithNameRecursively(SceneObject& object, std::string_view name) {
    return Find(object, name, false);
}

SceneObject* FindTransform(SceneObject& object, std::string_view name) { return Find(object, name, true); }

SceneObject* FindTransformInChildren(const SceneObject& parent, std::string_view name) {
    if (SceneObject* found = parent.FindChild(name)) return found;
    for (const auto& child : parent.Children())
        if (SceneObject* found = FindTransformInChildren(*child, name)) return found;
    return nullptr;
}

void CopyHierarchy(SceneObject& target, const SceneObject& source) {
    for (const auto& child : source.Children()) {
        SceneObject* same = GetDirectChild(target, child->name);
        if (!same) same = &target.AddChild(child->name);
        CopyPlace(child->transform, same->transform);
        CopyHierarchy(*same, *child);
    }
}

void RemoveOldHierarchy(SceneObject& target, const SceneObject& source) {
    for (size_t i = target.Children().size(); i-- > 0;) {
        SceneObject& child = *target.Children()[i];
        if (const SceneObject* same = GetDirectChild(source, child.name))
            RemoveOldHierarchy(child, *same);
        else
            child.DestroyNow();
    }
}

SceneObject& Reset(SceneObject& object) {
    object.transform.localPosition({});
    object.transform.localRotation({});
    object.transform.localScale({1, 1, 1});
    return object;
}

void CopyPose(const SceneObject& source, SceneObject& target) {
    CopyPlace(source.transform, target.transform);
    for (const auto& child : source.Children())
        if (SceneObject* same = target.FindChild(child->name)) CopyPose(*child, *same);
}

void DeleteAllChildGameObjects(const SceneObject& parent) {
    for (const auto& child : parent.Children()) child->Destroy();
}

} // namespace Utils

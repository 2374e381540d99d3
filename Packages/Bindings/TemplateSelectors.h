#pragma once
#include "Mvvm/BindingContext.h"
#include "Scene/SceneObject.h"

namespace Kvd::Mvvm {

// Chooses the template that shows a view model: the item with this index among so many, or the only one.
class IViewTemplateSelector {
public:
    virtual ~IViewTemplateSelector() = default;

    // None when there is none for it.
    virtual Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const = 0;
};
DESCRIBED(IViewTemplateSelector)

// Always the same.
class ViewTemplateSelector final : public IViewTemplateSelector {
public:
    Handle<SceneObject> prefab;

    Handle<SceneObject> SelectTemplate(const BindingSource&, int32_t, int32_t, const BindingContext&) const override {
        return prefab;
    }
};
DESCRIBED(ViewTemplateSelector)

// A value, or the name of a type, and the template for it.
struct TemplateData {
    String value;
    Handle<SceneObject> prefab;
};
DESCRIBED(TemplateData)

// By the view model's class or interface: the first in the list that it is.
class TypeTemplateSelector final : public IViewTemplateSelector {
public:
    List<TemplateData> templates;
    Handle<SceneObject> fallbackPrefab;

    Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const override;
};
DESCRIBED(TypeTemplateSelector)

// By the text of one of the view model's members.
class StringTemplateSelector final : public IViewTemplateSelector {
public:
    String selectorPath;
    List<TemplateData> templates;
    Handle<SceneObject> fallbackPrefab;

    Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const override;
};
DESCRIBED(StringTemplateSelector)

} // namespace Kvd::Mvvm

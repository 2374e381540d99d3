#pragma once
#include "Bindings/TypeToPrefabMap.h"
#include "Mvvm/BindingContext.h"

namespace Kvd::Mvvm {

// Chooses the template that shows a view model: the item with this index among so many, or the only one.
class IViewTemplateSelector {
public:
    virtual ~IViewTemplateSelector() = default;

    // Returns the template for the view model, or none when this selector has none for it.
    virtual Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const = 0;
    // Called whenever the control that asks becomes active.
    virtual void OnEnable(const SceneObject&) {}
};
DESCRIBED(IViewTemplateSelector)

// Always chooses the same template. One that stands in the view itself is hidden there.
class ViewTemplateSelector final : public IViewTemplateSelector {
public:
    Handle<SceneObject> prefab;

    Handle<SceneObject> SelectTemplate(const BindingSource&, int32_t, int32_t, const BindingContext&) const override {
        return prefab;
    }
    void OnEnable(const SceneObject& control) override;
};
DESCRIBED(ViewTemplateSelector)

// Chooses by the view model's class or interface: the first match of its own templates, or else of the map. Not used by
// the game.
class TypeTemplateSelector final : public IViewTemplateSelector {
public:
    Handle<TypeToPrefabMap> map;
    List<TypeTemplate> overrides;

    Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const override;
};
DESCRIBED(TypeTemplateSelector)

// A view model that is not shown by the template with its name.
struct IPrefabProvider {
    virtual ~IPrefabProvider() = default;
    virtual String prefabPath() const = 0;
};
DESCRIBED(IPrefabProvider)

// The template that is named after the view model's class: a HeroViewModel is shown by the file Hero.json,
// wherever that lies below Views.
class LoadingAssetsTemplateSelector final : public IViewTemplateSelector {
public:
    Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const override;

    // Returns the path of the template for the class, or an absent text when there is none.
    static String FindTemplatePath(const Type& viewModel);
    // The name of the class up to its "ViewModel".
    static String PrefabNameFromViewModel(const Type& viewModel);
};
DESCRIBED(LoadingAssetsTemplateSelector)

// Gives a class another template in this place: "Views/Small/{name}" shows a HeroViewModel by Views/Small/Hero.json.
// Not used by the game.
class NameFormatTemplateSelector final : public IViewTemplateSelector {
public:
    String format = "{name}";

    Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const override;
};
DESCRIBED(NameFormatTemplateSelector)

// The template that an IPrefabProvider names. Throws an InvalidCastException for any other view model. Not used by the
// game.
class PathProviderTemplateSelector final : public IViewTemplateSelector {
public:
    Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const override;
};
DESCRIBED(PathProviderTemplateSelector)

// The view model itself says where its template lies.
class PrefabPathTemplateSelector final : public IViewTemplateSelector {
public:
    String path; // to the member that has the template's path

    Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const override;
};
DESCRIBED(PrefabPathTemplateSelector)

// Chooses by the text of one of the view model's members. The fallback serves unknown texts and view models without the
// member. Templates that stand in the view itself are hidden there.
class StringTemplateSelector final : public IViewTemplateSelector {
public:
    struct TemplateData {
        String value;
        Handle<SceneObject> prefab;
    };

    String selectorPath;
    List<TemplateData> templates;
    Handle<SceneObject> fallbackPrefab;

    Handle<SceneObject> SelectTemplate(
        const BindingSource& value, int32_t index, int32_t count, const BindingContext& context) const override;
    void OnEnable(const SceneObject& control) override;
};
DESCRIBED(StringTemplateSelector)
DESCRIBED(StringTemplateSelector::TemplateData)

} // namespace Kvd::Mvvm

#include "Bindings/TemplateSelectors.h"

#include "Bindings/ResourcesAssetProvider.h"
#include "Mvvm/BindingPath.h"
#include "Mvvm/Conversion.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(IViewTemplateSelector)
DESCRIBE(ViewTemplateSelector, BASE(IViewTemplateSelector) FIELDS(prefab))
DESCRIBE(TypeTemplateSelector, BASE(IViewTemplateSelector) FIELDS(map, overrides))
DESCRIBE(IPrefabProvider)
DESCRIBE(LoadingAssetsTemplateSelector, BASE(IViewTemplateSelector))
DESCRIBE(PathProviderTemplateSelector, BASE(IViewTemplateSelector))
DESCRIBE(PrefabPathTemplateSelector, BASE(IViewTemplateSelector) FIELDS(path))
DESCRIBE(StringTemplateSelector::TemplateData, FIELDS(value, prefab))
DESCRIBE(StringTemplateSelector, BASE(IViewTemplateSelector) FIELDS(selectorPath, templates, fallbackPrefab))

namespace {

// The templates below a folder, listed once for the application.
struct TemplateIndex final : EngineObject {
    TemplateIndex() = default;
    explicit TemplateIndex(const String& folder) {
        for (const String& path : ContentFilesBelow(folder))
            pathsByName.Set(path.Substring(path.LastIndexOf("/") + 1), path);
    }

    Map<String, String> pathsByName;
};
DESCRIBED(TemplateIndex)
DESCRIBE(TemplateIndex)
const AssetKind templateIndexKind{Tag<TemplateIndex>()};

String TemplateNameOf(const Type& viewModel) {
    constexpr std::string_view postfix = "ViewModel";
    std::string_view name = ShortName(viewModel.name);
    if (name.ends_with(postfix)) name.remove_suffix(postfix.size());
    return name;
}

String ReadText(const BindingSource& source, const String& path) {
    Any value;
    BindingPath::Find(source.type(), path).Read(source, value);
    return IsNothing(value) ? String() : Convert<String>(value);
}

// A template that is a part of the view that it is for; others are in no scene.
void Hide(const Handle<SceneObject>& prefab, const SceneObject& control) {
    if (prefab && prefab->GetScene() && prefab->GetScene() == control.GetScene()) prefab->activeSelf(false);
}

} // namespace

void ViewTemplateSelector::OnEnable(const SceneObject& control) { Hide(prefab, control); }

Handle<SceneObject> TypeTemplateSelector::SelectTemplate(
    const BindingSource& value, int32_t, int32_t, const BindingContext&) const {
    if (!value) return {};
    if (const TypeTemplate* found = TypeToPrefabMap::Find(overrides, value.type())) return found->prefab;
    return map ? (*map)[value.type()] : Handle<SceneObject>();
}

Handle<SceneObject> LoadingAssetsTemplateSelector::SelectTemplate(
    const BindingSource& value, int32_t, int32_t, const BindingContext& context) const {
    if (!value) return {};
    const auto assets = GetAssetProvider<IAssetProvider>(context);
    if (const auto provider = value.As<IPrefabProvider>()) return assets->Load<SceneObject>(provider->prefabPath());
    const String path = FindTemplatePath(value.type());
    return assets->Load<SceneObject>(path.IsNull() ? "Views/" + TemplateNameOf(value.type()) : path);
}

String LoadingAssetsTemplateSelector::FindTemplatePath(const Type& viewModel) {
    const String* path =
        Application::Get().GetAssets().Get<TemplateIndex>("Views").pathsByName.Find(TemplateNameOf(viewModel));
    return path ? *path : String();
}

String LoadingAssetsTemplateSelector::PrefabNameFromViewModel(const Type& viewModel) {
    return TemplateNameOf(viewModel);
}

DESCRIBE(NameFormatTemplateSelector, BASE(IViewTemplateSelector) FIELDS(format))

Handle<SceneObject> NameFormatTemplateSelector::SelectTemplate(
    const BindingSource& value, int32_t, int32_t, const BindingContext& context) const {
    if (!value) return {};
    return GetAssetProvider<IAssetProvider>(context)->Load<SceneObject>(
        format.Replace("{name}", TemplateNameOf(value.type())));
}

Handle<SceneObject> PathProviderTemplateSelector::SelectTemplate(
    const BindingSource& value, int32_t, int32_t, const BindingContext& context) const {
    const auto provider = value.As<IPrefabProvider>();
    if (!provider) throw InvalidCastException("The view model provides no path of a template.");
    return GetAssetProvider<IAssetProvider>(context)->Load<SceneObject>(provider->prefabPath());
}

Handle<SceneObject> PrefabPathTemplateSelector::SelectTemplate(
    const BindingSource& value, int32_t, int32_t, const BindingContext& context) const {
    if (!value) return {};
    return GetAssetProvider<IAssetProvider>(context)->Load<SceneObject>(ReadText(value, path));
}

Handle<SceneObject> StringTemplateSelector::SelectTemplate(
    const BindingSource& value, int32_t, int32_t, const BindingContext&) const {
    if (!value) return fallbackPrefab;
    try {
        const String text = ReadText(value, selectorPath);
        for (const TemplateData& data : templates)
            if (data.value == text) return data.prefab;
    } catch (const Exception&) { // others of the list may have the member
    }
    return fallbackPrefab;
}

void StringTemplateSelector::OnEnable(const SceneObject& control) {
    for (const TemplateData& data : templates) Hide(data.prefab, control);
}

} // namespace Kvd::Mvvm

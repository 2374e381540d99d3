#include "Bindings/TemplateSelectors.h"

#include "Mvvm/BindingPath.h"
#include "Mvvm/Conversion.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(IViewTemplateSelector)
DESCRIBE(ViewTemplateSelector, BASE(IViewTemplateSelector) FIELDS(prefab))
DESCRIBE(TemplateData, FIELDS(value, prefab))
DESCRIBE(TypeTemplateSelector, BASE(IViewTemplateSelector) FIELDS(templates, fallbackPrefab))
DESCRIBE(StringTemplateSelector, BASE(IViewTemplateSelector) FIELDS(selectorPath, templates, fallbackPrefab))

template<class F>
static Handle<SceneObject> FindFirst(const List<TemplateData>& templates, const Handle<SceneObject>& fallback, F fits) {
    for (const TemplateData& data : templates)
        if (fits(data.value)) return data.prefab;
    return fallback;
}

Handle<SceneObject> TypeTemplateSelector::SelectTemplate(
    const BindingSource& value, int32_t, int32_t, const BindingContext&) const {
    return FindFirst(templates, fallbackPrefab, [&](const String& name) {
        const Type* type = FindType(name);
        return type && value && value.type().Is(*type);
    });
}

Handle<SceneObject> StringTemplateSelector::SelectTemplate(
    const BindingSource& value, int32_t, int32_t, const BindingContext&) const {
    Any read;
    if (value) BindingPath::Find(value.type(), selectorPath).Read(value, read);
    const String text = read.IsNull() ? String() : Convert<String>(read);
    return FindFirst(templates, fallbackPrefab, [&](const String& wanted) { return wanted == text; });
}

} // namespace Kvd::Mvvm

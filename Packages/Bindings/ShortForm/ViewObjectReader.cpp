#include "Bindings/ShortForm/ViewObjectReader.h"

#include "Bindings/RectTransformExtensions.h"
#include "Bindings/ShortForm/BindingExpression.h"

namespace Kvd::Mvvm {

namespace {

// Returns the bindings of the nearest view around the object. The root of the file belongs to itself.
UIBindings& ViewAround(const SceneObject& object, SceneObject& root) {
    if (UIBindings* around = UIBindings::FindAround(object.Parent())) return *around;
    auto* bindings = root.GetComponent<UIBindings>();
    return bindings ? *bindings : root.AddComponent<UIBindings>();
}

// A template that names no view model shows that of the view that it is a part of.
void MergeBindingsIntoView(SceneObject& part, SceneObject& root) {
    auto* bindings = part.GetComponent<UIBindings>();
    if (!bindings || !bindings->typeHint.IsNullOrEmpty() || bindings->bindings.IsEmpty()) return;
    for (auto& binding : bindings->bindings) ViewAround(part, root).bindings.Add(std::move(binding));
    bindings->bindings.Clear();
    bindings->enabled(false);
}

void AdoptViewObject(TemplateReader& reader, SceneObject& child) {
    const bool hasInheritedBindings = child.GetComponent<UIBindings>();
    reader.Defer([&reader, &child, hasInheritedBindings] {
        if (child.Parent()->GetComponent<RectTransform>() && !child.GetComponent<RectTransform>() &&
            child.transform.localPosition() == Vector3())
            RectTransformExtensions::FitParent(child.AddComponent<RectTransform>());
        if (hasInheritedBindings) MergeBindingsIntoView(child, reader.Root());
    });
}

void ReadViewObject(TemplateReader& reader, const AuthoredValue& written, SceneObject& object) {
    ViewObjectReader(reader, written, object).Read();
}

const TemplateShortForm viewShortForm("View",
    {"viewModel", "sample", "place", "size", "margin", "at", "fit", "grow", "row", "column", "padding", "align",
        "image", "imageType", "color", "blocks", "text", "textId", "values", "style", "wraps", "overflow", "click",
        "sound", "items", "item", "grid", "flow", "content", "subView", "visible", "interactable", "progress", "value",
        "bind"},
    ReadViewObject, AdoptViewObject);

} // namespace

void ViewObjectReader::Read() {
    if (const AuthoredValue* name = Find("viewModel")) {
        if (!FindType(name->text)) Fail(*name, "No described class is named \"" + name->text + "\".");
        GetOrAdd<UIBindings>().typeHint = name->text;
    }
    ReadPlacement();
    BindMember("visible", "GameObjectActiveBinding");
    ReadImage();
    ReadText();
    ReadColor();
    ReadGroup();
    ReadClick();
    ReadList();
    ReadContent();
    ReadOtherBindings(); // before the value, as they may be its limits
    ReadValues();
}

void ViewObjectReader::Bind(const String& binding, AuthoredValue members) {
    const Type* type = FindType(binding);
    if (!type || !type->Is(TypeOf<BindingElement>())) Fail(members, "No binding is named \"" + binding + "\".");
    Unbind(binding);
    _reader.Defer([&reader = _reader, &object = _object, type, members = std::move(members)] {
        std::unique_ptr<BindingElement> element;
        void* made = TypeOf<std::unique_ptr<BindingElement>>().Make(&element, *type);
        reader.ReadMembers(members, *type, made);
        if (const Member* target = type->FindMember("target"))
            reader.Refer(TextAt(members, object.name), target->type(), target->Find(made), object);
        ViewAround(object, reader.Root()).bindings.Add(std::move(element));
    });
}

void ViewObjectReader::Bind(const String& binding, const BindingExpression& expression) {
    Bind(binding, expression.ToMembers());
}

void ViewObjectReader::BindMember(std::string_view member, const String& binding) {
    const AuthoredValue* value = Find(member);
    if (!value) return;
    if (value->kind == AuthoredValue::Kind::Null)
        Unbind(binding);
    else
        Bind(binding, BindingExpression(_reader.File(), *value));
}

void ViewObjectReader::Unbind(const String& binding) {
    _reader.Defer([&object = _object, type = FindType(binding)] {
        UIBindings* view = UIBindings::FindAround(object.Parent() ? object.Parent() : &object);
        if (!view) return;
        view->bindings.RemoveIf([&](const std::unique_ptr<BindingElement>& element) {
            return &TypeOf(*element) == type && element->Target() == &object;
        });
    });
}

} // namespace Kvd::Mvvm

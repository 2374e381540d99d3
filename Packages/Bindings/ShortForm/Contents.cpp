#include "Bindings/ContentView.h"
#include "Bindings/ListView.h"
#include "Bindings/ListViewFlowLayout.h"
#include "Bindings/ListViewGridLayout.h"
#include "Bindings/ShortForm/BindingExpression.h"
#include "Bindings/ShortForm/ViewObjectReader.h"
#include "Ui/Dropdown.h"
#include "Ui/InputField.h"

// The members of the short form that show lists, other views and the values of controls.
namespace Kvd::Mvvm {

// "Views/Hero" names a template, "{prefabPath}" a member of the item that does.
static std::unique_ptr<IViewTemplateSelector> ReadSelector(TemplateReader& reader, const AuthoredValue& item) {
    if (BindingExpression::IsOne(item)) {
        auto selector = std::make_unique<PrefabPathTemplateSelector>();
        selector->path = item.text.Substring(1, item.text.Length() - 2);
        return selector;
    }
    auto selector = std::make_unique<ViewTemplateSelector>();
    selector->prefab = reader.Read<Handle<SceneObject>>(TextAt(item, "/" + item.text));
    return selector;
}

void ViewObjectReader::ReadList() {
    const AuthoredValue *grid = Find("grid"), *flow = Find("flow"), *align = Find("align");
    if (!Find("items") && !grid && !flow && !_object.GetComponent<ListView>()) return;
    ListView& list = GetOrAdd<ListView>();
    if (const AuthoredValue* item = Find("item")) list.itemTemplateSelector = ReadSelector(_reader, *item);
    if (!list.itemTemplateSelector) list.itemTemplateSelector = std::make_unique<LoadingAssetsTemplateSelector>();
    if (grid) {
        const auto cell = _reader.Read<Vector3>(*grid);
        auto layout = std::make_unique<ListViewGridLayout>();
        layout->direction = LayoutDirection::Vertical;
        layout->cellSize = {cell.x, cell.y};
        layout->spacing = {cell.z, cell.z};
        layout->childAlignment = align ? ReadPoint(*align) : Vector2{0.5f, 1};
        list.layout = std::move(layout);
    } else if (flow) {
        const Vector2 point = align ? ReadPoint(*align) : Vector2{0.5f, 0.5f};
        auto layout = std::make_unique<ListViewFlowLayout>();
        layout->minimumItemSpacing = layout->minimumLineSpacing = _reader.Read<float>(*flow);
        layout->horizontalAlignment = static_cast<HorizontalAlignment>(point.x * 2);
        layout->verticalAlignment = static_cast<VerticalAlignment>(2 - point.y * 2);
        list.layout = std::move(layout);
    }
    BindMember("items", "ListViewItemsSourceBinding");
}

void ViewObjectReader::ReadContent() {
    if (Find("content")) GetOrAdd<ContentView>();
    if (const AuthoredValue* item = Find("item")) {
        if (auto* view = _object.GetComponent<ContentView>())
            view->templateSelector = ReadSelector(_reader, *item);
        else if (!_object.GetComponent<ListView>())
            Fail(*item, "\"item\" belongs to \"items\" or \"content\".");
    }
    BindMember("content", "ContentViewDataBinding");
    if (const AuthoredValue* subView = Find("subView")) {
        const auto* bindings = _object.GetComponent<UIBindings>();
        if (!bindings || bindings->typeHint.IsNullOrEmpty()) Fail(*subView, "A sub-view needs a \"viewModel\".");
    }
    BindMember("subView", "GameObjectSubViewBinding");
}

void ViewObjectReader::ReadValues() {
    const auto* image = _object.GetComponent<Image>();
    const bool isFilled = image && (image->type() == ImageType::Filled || image->type() == ImageType::Radial);
    BindMember("progress", isFilled ? "ImageFillAmountBinding" : "RectTransformAnchorMaxXBinding");
    BindMember("value", _object.GetComponent<Toggle>()       ? "ToggleIsOnBinding"
                        : _object.GetComponent<InputField>() ? "InputFieldValueBinding"
                        : _object.GetComponent<Dropdown>()   ? "DropdownValueBinding"
                                                             : "SliderValueBinding");
}

void ViewObjectReader::ReadOtherBindings() {
    const AuthoredValue* bindings = Find("bind");
    if (!bindings) return;
    _reader.Expect(*bindings, AuthoredValue::Kind::Object, "object");
    for (const auto& [name, value] : bindings->members) {
        if (value.kind == AuthoredValue::Kind::Object)
            Bind(name, value);
        else
            Bind(name, BindingExpression(_reader.File(), value));
    }
}

} // namespace Kvd::Mvvm

#include "Bindings/UIBindings.h"

#include "Mvvm/IStandIn.h"
#include "Streams/FirstError.h"
#include "Text/Format.h"

namespace Kvd::Mvvm {

DESCRIBE(UIBindings, BASE(Component) FIELDS(typeHint, bindings))
DESCRIBE(StaticBindingBehaviour, BASE(Component))

BindingHandle UIBindings::Bind(const BindingSource& viewModel, const BindingContext& context) {
    if (_context) throw InvalidOperationException("Component is already bound");
    const Type* wanted = typeHint.IsNullOrEmpty() ? nullptr : FindType(typeHint);
    BindingSource source = viewModel;
    if (source.standIn() && wanted && wanted->Is(source.type())) source = source.standIn()->As(*wanted);
    const BindingContext* around = &context;
    while (source && wanted && !source.type().Is(*wanted)) {
        source = around->parentViewModel();
        around = around->parent();
        if (!around)
            throw InvalidOperationException(
                Format("The type '{0}' of the typeHint property is not compatible with the type '{1}' of the ViewModel "
                       "being bonded",
                    typeHint, viewModel.type().fullName));
    }

    _context = around;
    _source = source;
    try {
        for (StaticBindingBehaviour* behaviour : std::vector(_behaviours)) behaviour->Bind(_context);
        for (const auto& element : bindings)
            if (element) element->Bind(source, *_context);
    } catch (...) {
        Guard([this] { Unbind(); });
        throw;
    }
    const Handle<UIBindings> self = this;
    return {[self] {
        if (self) self->Update();
    }, Disposable([self] {
        if (self) self->Unbind();
    })};
}

UIBindings* UIBindings::FindAround(const SceneObject* object) {
    for (; object; object = object->Parent())
        if (auto* view = object->GetComponent<UIBindings>(); view && view->enabled()) return view;
    return nullptr;
}

void UIBindings::Update() {
    if (!IsActive()) return;
    for (int32_t i = 0; i < bindings.Count() && _context; i++)
        if (bindings[i]) bindings[i]->Update();
}

void UIBindings::Unbind() {
    if (!std::exchange(_context, nullptr)) return;
    _source = {};
    FirstError errors;
    for (StaticBindingBehaviour* behaviour : std::vector(_behaviours)) errors.Guard([&] { behaviour->Bind(nullptr); });
    for (const auto& element : bindings)
        if (element) errors.Guard([&] { element->Unbind(); });
    errors.Raise();
}

void UIBindings::CallAction(const String& name, const Type* type, const void* value) {
    if (!_source) return;
    Any action;
    BindingPath::Find(_source.type(), name, BindingPath::Prefer::Action).Read(_source, action);
    if (const auto called = Convert<ActionValue>(action)) called.InvokeWith(type ? Any(*type, value) : Any());
}

void UIBindings::OnEnable() {
    if (!_context) return;
    for (const auto& element : bindings)
        if (element) element->RequestUpdateTargetFromSource();
    Update();
}

void StaticBindingBehaviour::Join(UIBindings* view) {
    if (_view.Get() == view) return;
    if (_view) std::erase(_view->_behaviours, this);
    Bind(nullptr);
    _view = view;
    if (!view) return;
    view->_behaviours.push_back(this);
    Bind(view->_context);
}

void StaticBindingBehaviour::Bind(const BindingContext* context) {
    if (_context == context) return;
    if (_context) OnUnbind();
    _context = context;
    if (_context) OnBind();
}

} // namespace Kvd::Mvvm

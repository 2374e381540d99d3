#pragma once
#include "Bindings/BindingElement.h"
#include "Bindings/ViewBinder.h"
#include "Scene/Event.h"

namespace Kvd::Mvvm {

class StaticBindingBehaviour;

// Binds the controls of a view. Views mostly fill it through their short form (docs/views.md); in full it is:
//
//     { "@type": "UIBindings", "typeHint": "IHeroViewModel", "bindings": [
//         { "@type": "TextBinding", "target": "Name", "path": "name" },
//         { "@type": "ButtonCommandBinding", "target": "Upgrade", "path": "Upgrade" } ] }
//
// Events of controls can also call what the view model has, on the object of this component:
//
//     "submitted": { "calls": [ { "target": "", "action": "Rename" } ] }
class UIBindings final : public Component, public IBindableBase, public IActionTarget {
public:
    // The class or interface that the view shows. When it is given something else, it takes the nearest view model
    // around it that is one. Without a hint it shows anything.
    String typeHint;
    // Bound and updated in this order.
    List<std::unique_ptr<BindingElement>> bindings;

    BindingHandle Bind(const BindingSource& viewModel, const BindingContext& context) override;

    // Returns the nearest enabled one on the object or above it, or nullptr.
    static UIBindings* FindAround(const SceneObject* object);

private:
    friend StaticBindingBehaviour;

    void OnEnable() override;
    // Calls an action of the view model by its name. Does nothing while the component is not bound.
    void CallAction(const String& name, const Type* type, const void* value) override;
    // Updates the bindings; called in every frame while the component is active.
    void Update();
    void Unbind();

    const BindingContext* _context = nullptr; // while it is bound
    BindingSource _source;
    std::vector<StaticBindingBehaviour*> _behaviours;
};
DESCRIBED(UIBindings)

// A component in a view that needs what is around the view, but no view model. It is bound while it is active below a
// bound view.
class StaticBindingBehaviour : public Component, public IHierarchyChanged {
protected:
    // The view's context; nullptr while it is not bound.
    const BindingContext* bindingContext() const { return _context; }
    virtual void OnBind() {}
    virtual void OnUnbind() {}

    void OnEnable() override { Join(UIBindings::FindAround(&Object())); }
    void OnDisable() override { Join(nullptr); }
    void ParentChanged() override { OnEnable(); }

private:
    friend UIBindings;

    void Join(UIBindings* view);
    void Bind(const BindingContext* context);

    Handle<UIBindings> _view;
    const BindingContext* _context = nullptr;
};
DESCRIBED(StaticBindingBehaviour)

} // namespace Kvd::Mvvm

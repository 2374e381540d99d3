#pragma once
#include "Mvvm/BoundValue.h"
#include "Mvvm/Command.h"
#include "Mvvm/ValueConverter.h"
#include "Scene/SceneObject.h"

namespace Kvd::Mvvm {

enum class BindingDirection : int32_t {
    TwoWay,         // the control follows the view model, which takes over what the player does
    SourceToTarget, // the control only shows
    TargetToSource, // the view model only takes over, first of all what the control has when it is bound
};
DESCRIBED(BindingDirection)

// What a view binds, and to what, is named in the text.
struct BindingException : Exception {
    using Exception::Exception;
};
// A control that is bound can't show its value now, or hand over its own. It keeps what it shows.
struct BindingUpdateException : BindingException {
    using BindingException::BindingException;
};

// Joins one property of a control to a member of a view model. An error while they are bound is reported when it
// begins; the control keeps what it shows, and the next change is tried again.
class BindingElement {
    // What is looked at in every frame stands first, close together.
    bool _isRequested = false;

protected:
    bool _hasChildren = false; // is OnUpdateChildren to be called?

private:
    BoundValue _value;

public:
    virtual ~BindingElement() = default;

    // The way to the member: "hero.name". One of an extension has its class in front:
    // "Kvd.Regions.SelectableRegionExtension:isSelected". An empty path is the view model itself.
    String path;
    std::unique_ptr<ValueConverter> converter;
    // Direction and update mode of the binding. When they are not given, they follow from what the member and the
    // converter can do.
    std::optional<BindingDirection> direction;
    std::optional<BindingUpdateMode> updateMode;

    // Connects the control to the source. The context must stay until Unbind. Without a source the control keeps what
    // it shows.
    void Bind(const BindingSource& source, const BindingContext& context);
    void Unbind();
    // Shows the value if it has changed, or once more if that was requested.
    [[gnu::always_inline]] void Update() {
        bool isOther = false;
        try {
            isOther = _value.Update();
        } catch (...) {
            Fail();
        }
        if (isOther || _isRequested || _hasChildren) UpdateTarget(isOther);
    }
    void RequestUpdateTargetFromSource() { _isRequested = !_value.isOneTime(); }
    // The object that is bound; nullptr when there is none.
    virtual const SceneObject* Target() const = 0;

protected:
    // Shows a value of the view model.
    virtual void SetValue(const Any& value) = 0;
    // Returns the control's value. Elements that can't read one don't override it.
    virtual Any GetValue() const { return {}; }
    virtual bool CanRead() const { return false; }
    // Does the element call an action that its path leads to?
    virtual bool IsAction() const { return false; }
    // Can the control take a value now? If not, the binding asks again in the next frame.
    virtual bool CanUpdateTarget() const { return true; }

    virtual void OnBind() {}
    virtual void OnUnbind() {}
    // Called in every frame if the element has set _hasChildren.
    virtual void OnUpdateChildren() {}

    const BindingContext& bindingContext() const { return *_context; }
    // What the view is bound to.
    const BindingSource& source() const { return _source; }
    // The player has changed the control.
    void UpdateSourceFromTarget();

private:
    void FindValue();
    void Show();
    void UpdateTarget(bool isOther);
    void Fail();
    String Name() const;

    bool _isUpdatingTarget = false, _isFailing = false;
    const BindingContext* _context = nullptr;
    BindingSource _source;
    BindingDirection _direction = BindingDirection::SourceToTarget;
    const Type* _valueType = nullptr;
};
DESCRIBED(BindingElement)

// An element for one kind of control, whose property has values of this type.
template<class TControl, class TValue> class ControlBinding : public BindingElement {
public:
    Handle<TControl> target;

protected:
    virtual void Set(const TValue& value) = 0;

    const SceneObject* Target() const override {
        if constexpr (std::same_as<TControl, SceneObject>)
            return target.Get();
        else
            return target ? &target->Object() : nullptr;
    }
    bool IsAction() const override { return std::same_as<TValue, CommandValue> || std::same_as<TValue, ActionValue>; }

private:
    void SetValue(const Any& value) final { Set(Convert<TValue>(value)); }
};

} // namespace Kvd::Mvvm

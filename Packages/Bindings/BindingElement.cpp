#include "Bindings/BindingElement.h"

#include "Bindings/ContextualExtensions.h"
#include "Tasks/MainThread.h"

namespace Kvd::Mvvm {

DESCRIBE(BindingDirection, VALUES(TwoWay, SourceToTarget, TargetToSource))
DESCRIBE(BindingElement, FIELDS(path, converter, direction, updateMode))

void BindingElement::Bind(const BindingSource& source, const BindingContext& context) {
    if (_context) throw BindingException(Name() + ": Binding element is already bound.");
    if (!Target()) throw BindingException(Name() + ": Target is not assigned for the binding element.");
    _context = &context;
    _source = source;
    try {
        if (source) FindValue();
        OnBind();
    } catch (...) {
        const std::exception_ptr error = std::current_exception();
        Guard([this] { Unbind(); });
        throw BindingException(Name() + ": Binding failed.", error);
    }
    if (_direction == BindingDirection::TargetToSource) UpdateSourceFromTarget();
    Update();
}

void BindingElement::FindValue() {
    BindingSource from = _source;
    String name = path;
    if (const int32_t colon = path.IsNull() ? -1 : path.IndexOf(":"); colon >= 0) {
        from = ContextualExtensions::Extend(_source, path.Substring(0, colon), *_context);
        name = path.Substring(colon + 1);
    }
    const BindingPath& found =
        BindingPath::Find(from.type(), name, IsAction() ? BindingPath::Prefer::Action : BindingPath::Prefer::Member);
    const bool canWrite = found.canWrite() && CanRead() && (!converter || converter->canConvertBackward());
    _direction = direction.value_or(canWrite ? BindingDirection::TwoWay : BindingDirection::SourceToTarget);
    _valueType = &found.type();
    _value = BoundValue(from, found, updateMode);
}

void BindingElement::Unbind() {
    const bool wasBound = std::exchange(_context, nullptr);
    _source = {};
    _value = {};
    _direction = BindingDirection::SourceToTarget;
    _isRequested = _isFailing = false;
    if (wasBound) OnUnbind();
}

// In a catch block. Errors that last for many frames are one.
void BindingElement::Fail() {
    if (!std::exchange(_isFailing, true))
        ReportUnhandled(std::make_exception_ptr(
            BindingUpdateException(Name() + ": Updating binding target failed.", std::current_exception())));
}

void BindingElement::UpdateTarget(bool isOther) {
    try {
        if (isOther || _isRequested) {
            Show();
            _isFailing = false;
        }
    } catch (...) {
        Fail();
    }
    try {
        if (_hasChildren && _context) OnUpdateChildren();
    } catch (...) {
        Fail();
    }
}

void BindingElement::Show() {
    // A converter may read more than the value, such as the clock or the selection of a parent view model.
    _isRequested = converter && updateMode == BindingUpdateMode::EveryUpdate;
    if (_direction == BindingDirection::TargetToSource || _value.value().IsNull()) return;
    if (!CanUpdateTarget()) {
        _isRequested = true;
        return;
    }
    const struct Updating {
        bool& is;
        ~Updating() { is = false; }
    } updating{_isUpdatingTarget = true};
    SetValue(converter ? converter->Convert(_value.value(), *_context) : _value.value());
}

void BindingElement::UpdateSourceFromTarget() {
    if (!_source || _isUpdatingTarget || _direction == BindingDirection::SourceToTarget || _value.isOneTime()) return;
    Guard([this] {
        try {
            Any value = GetValue();
            if (converter) value = converter->ConvertBack(value, *_context);
            _value.Write(Convert(value, *_valueType));
        } catch (...) {
            throw BindingUpdateException(Name() + ": Updating binding source failed.", std::current_exception());
        }
    });
}

String BindingElement::Name() const {
    const SceneObject* target = Target();
    return String(ShortName(Demangle(typeid(*this).name()))) + " of " + (target ? target->Path() : "nothing") +
           " to `" + (path.IsNull() ? "" : path) + "`";
}

} // namespace Kvd::Mvvm

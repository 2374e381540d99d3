#include "Bindings/ViewBinder.h"
#include "Mvvm/BindingPath.h"
#include "Text/Format.h"
#include "Types/Describe.h"
#include "Ui/RectTransform.h"

namespace Kvd::Ibo::UI::Game {

// Drives the anchors and the anchored position of a rectangle from members of the view model. Each is optional, and is
// a float or a Vector2, plain or reactive. For an axis, a vector is the lower and the upper anchor, and a float is
// both. Not used by the game.
struct RectTransformPositionBind final : Component, Mvvm::IBindableBase {
    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext&) override {
        if (!viewModel) return {};
        const auto update = [self = Handle(this), x = FindGetter(viewModel, _AnchorXPropertyName),
                                y = FindGetter(viewModel, _AnchorYPropertyName),
                                pivot = FindGetter(viewModel, _PivotPropertyName)] {
            if (!self) return;
            RectTransform& rect = *self->_Target;
            const Vector2 across = x ? x() : Vector2{rect.anchorMin().x, rect.anchorMax().x};
            const Vector2 up = y ? y() : Vector2{rect.anchorMin().y, rect.anchorMax().y};
            rect.anchorMin({across.x, up.x});
            rect.anchorMax({across.y, up.y});
            if (pivot) rect.anchoredPosition(pivot());
        };
        update();
        return {update, {}};
    }

    Handle<RectTransform> _Target;
    String _AnchorXPropertyName = "", _AnchorYPropertyName = "", _PivotPropertyName = "";

private:
    // Returns none for a blank name. Throws for a member that is missing or of another type.
    static std::function<Vector2()> FindGetter(const Mvvm::BindingSource& viewModel, const String& name) {
        if (name.Trim().IsNullOrEmpty()) return nullptr;
        const Mvvm::BindingPath& path = Mvvm::BindingPath::Find(viewModel.type(), name);
        if (path.type() != TypeOf<Vector2>() && path.type() != TypeOf<float>())
            throw InvalidOperationException(Format(
                "Problem binding pivot position. Property name {0} was specified, but return type {1} was not suitable",
                name, path.type().fullName));
        return [&path, viewModel] {
            Any value;
            path.Read(viewModel, value);
            const float* number = value.As<float>();
            return number ? Vector2{*number, *number} : *value.As<Vector2>();
        };
    }
};
DESCRIBED(RectTransformPositionBind)
DESCRIBE(RectTransformPositionBind,
    BASE(Component) FIELDS(_Target, _AnchorXPropertyName, _AnchorYPropertyName, _PivotPropertyName))

} // namespace Kvd::Ibo::UI::Game

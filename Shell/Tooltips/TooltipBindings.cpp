#include "Shell/Tooltips/TooltipView.h"
#include "Types/Describe.h"

namespace Features::Tooltips::Bindings {

using Kvd::Tooltips::TooltipView;
using namespace Kvd::Mvvm;

class TooltipIsVisibleBinding final : public ControlBinding<TooltipView, bool> {
    void Set(const bool& value) override { target->isVisible(value); }
    Any GetValue() const override { return target->isVisible(); }
    bool CanRead() const override { return true; }
};
DESCRIBE(TooltipIsVisibleBinding, BASE(BindingElement) FIELDS(target))

// Not used by the game.
class TooltipCrashlyticsIdBinding final : public ControlBinding<TooltipView, BindingSource> {
    void Set(const BindingSource& value) override {
        target->crashlyticsIdProvider = value.As<ICrashlyticsIdProvider>();
    }
    void OnUnbind() override {
        if (target) target->crashlyticsIdProvider = nullptr;
    }
};
DESCRIBE(TooltipCrashlyticsIdBinding, BASE(BindingElement) FIELDS(target))

// Calls an action of the view model at an event of the tooltip.
template<Event<> TooltipView::* event> class TooltipEventBinding : public ControlBinding<TooltipView, ActionValue> {
    void Set(const ActionValue& value) override { _action = value; }
    void OnBind() override {
        _events = (target.Get()->*event).Subscribe([this] {
            Update();
            if (const ActionValue action = _action) action.Invoke();
        });
    }
    void OnUnbind() override {
        if (target) target->Hide(); // or the view model would open it again in the next view
        _events.Dispose();
        _action = {};
    }

    ActionValue _action;
    Disposable _events;
};
struct TooltipShowBinding final : TooltipEventBinding<&TooltipView::onAfterShow> {};
DESCRIBE(TooltipShowBinding, BASE(BindingElement) FIELDS(target))
struct TooltipHideBinding final : TooltipEventBinding<&TooltipView::onBeforeHide> {};
DESCRIBE(TooltipHideBinding, BASE(BindingElement) FIELDS(target))

} // namespace Features::Tooltips::Bindings

#pragma once
#include "Animation/Animator.h"
#include "Bindings/ButtonCommandBinding.h"
#include "Bindings/ContentView.h"
#include "Scene/Event.h"

namespace Kvd::Tooltips {

// The switch of a tooltip. The components of TooltipBehaviours.h operate it, and TooltipPositionService places its
// bubble. Controls/Tip has them all.
class TooltipView final : public Component, public Mvvm::ICrashlyticsIdProvider {
public:
    bool isVisible() const { return _isVisible; }
    void isVisible(bool value);
    void Show() { isVisible(true); }
    void Hide() { isVisible(false); }

    // Returns the id of the provider, or else the id or class name of the content; empty without either.
    String GetCrashlyticsId() const override;

    std::shared_ptr<Mvvm::ICrashlyticsIdProvider> crashlyticsIdProvider;
    Handle<Mvvm::ContentView> contentView;
    // Active only while the tooltip is visible. Without one, the animators below this object must hide the tooltip.
    Handle<SceneObject> bubble;
    String animatorIsVisibleParamName = "isVisible";
    Event<> onAfterShow, onBeforeHide;

private:
    void OnEnable() override;
    void OnDisable() override { Hide(); }

    bool _isVisible = false;
    std::vector<Handle<Animator>> _animators;
};
DESCRIBED(TooltipView)

} // namespace Kvd::Tooltips

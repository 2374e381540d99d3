/*
 * Shows and hides a tooltip through its bubble and one parameter of the animators below it.
 * OnEnable collects those animators and gives them the stored state. Afterwards isVisible passes
 * on each change and raises the events around it.
 */
#include "Shell/Tooltips/TooltipView.h"

#include "Types/Describe.h"

namespace Kvd::Tooltips {

DESCRIBE(TooltipView, BASE(Component) FIELDS(contentView, bubble, animatorIsVisibleParamName, onAfterShow, onBeforeHide)
                          ACTIONS(Show, Hide))

void TooltipView::OnEnable() {
    _animators.clear();
    for (Animator* animator : Object().GetComponentsInChildren<Animator>()) {
        _animators.emplace_back(animator);
        if (!animator->IsInitialized() || !animator->IsActive()) continue;
        // Rebind puts the parameters back to their defaults, so the state is set after it, and
        // Update(0) applies it at once.
        animator->Rebind();
        animator->Set(animatorIsVisibleParamName, _isVisible);
        animator->Update(0);
    }
    if (bubble) bubble->activeSelf(_isVisible);
}

void TooltipView::isVisible(bool value) {
    if (value == _isVisible) return;
    // Listeners run while the tooltip is still up, and isVisible() still returns true for them.
    if (_isVisible) onBeforeHide.OnNext();
    _isVisible = value;
    if (bubble) bubble->activeSelf(value);
    for (const Handle<Animator>& animator : _animators)
        if (animator && animator->IsInitialized() && animator->IsActive())
            animator->Set(animatorIsVisibleParamName, value);
    if (value) onAfterShow.OnNext();
}

String TooltipView::GetCrashlyticsId() const {
    if (crashlyticsIdProvider) return crashlyticsIdProvider->GetCrashlyticsId();
    if (!contentView || !contentView->data()) return "";
    const auto provider = contentView->data().As<Mvvm::ICrashlyticsIdProvider>();
    return provider ? provider->GetCrashlyticsId() : contentView->data().type().name;
}

} // namespace Kvd::Tooltips

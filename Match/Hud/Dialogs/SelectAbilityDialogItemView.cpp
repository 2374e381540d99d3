#include "Hud/Elements/Widgets.h"
#include "Input/Input.h"
#include "Ui/Button.h"
#include "Ui/EventSystem.h"
#include "UiExt/ClickByKeys.h"

namespace Gameplay::HUD {

// Deals a card of a row after those before it. From then on it can be chosen by the pointer, or by its number key.
struct SelectAbilityDialogItemView final : Component, IUpdate {
    void OnEnable() override { _time = _hidden = 0; }
    void Update() override {
        if (_hidden > 0 && !dismissed->activeSelf()) OnEnable(); // the view was reused for a new card
        const int32_t index = Object().siblingIndex();
        _time += Application::Get().GetTime().unscaledDelta;
        const float t = Clamp01((_time - showPeriodSeconds * float(index + 1)) / showSeconds);
        CanvasGroup& group = Object().RequireComponent<CanvasGroup>();
        if (dismissed->activeSelf()) _hidden += Application::Get().GetTime().unscaledDelta / hideSeconds;
        group.alpha(Clamp01(t * 3) * Clamp01(1 - _hidden));
        group.interactable(_time >= lockedSeconds && _hidden == 0);
        const bool hasPointer = card->IsInteractable() && !Input::Get().isMouseResting() &&
                                card->Object().GetComponent<RectTransform>()->Contains(Input::Get().MousePosition());
        const float step = Application::Get().GetTime().unscaledDelta / nearSeconds;
        _nearness = Clamp01(_nearness + (hasPointer ? step : -step));
        SetScale(*card, scaleAnimation.Evaluate(t) * (1 + 0.06f * _nearness - 0.2f * Clamp01(_hidden)));
        key->text(ToText(index + 1));
        if (index < 9 && card->IsInteractable() && Input::Get().WentDown(Digit(index + 1)) &&
            Kvd::UiExt::IsInFront(*card))
            EventSystem::Send(&card->Object(), &ISubmitHandler::OnSubmit);
    }

    Handle<Button> card;
    Handle<Label> key;
    Handle<SceneObject> dismissed; // activated to fade the card out
    Curve scaleAnimation;
    float showPeriodSeconds = 0.1f, showSeconds = 0.3f, hideSeconds = 0.2f;
    float nearSeconds = 0.1f;   // in which the card below the pointer comes nearer
    float lockedSeconds = 0.6f; // so that a press meant for the fight chooses nothing

private:
    float _time = 0, _hidden = 0, _nearness = 0;
};
DESCRIBED(SelectAbilityDialogItemView)
DESCRIBE(SelectAbilityDialogItemView, BASE(Component) FIELDS(card, key, dismissed, scaleAnimation, showPeriodSeconds,
                                          showSeconds, hideSeconds, nearSeconds, lockedSeconds))

} // namespace Gameplay::HUD

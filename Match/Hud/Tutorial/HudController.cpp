/*
 * Keeps the tutorial's HUD state as sets of flags that views observe, together with a message name
 * and a count of time freezes. The setters replace the flag values, and the extension functions
 * turn the sets into a yes or no for chosen elements. A dialog puts the highlights aside and
 * brings them back when it closes.
 */
#include "Hud/Tutorial/HudController.h"

namespace Kvd::Ibo::UI::Game {

// Clearing Powerups (4) from Summon and Powerups (5) leaves Summon (1); setting Coins (2) on 5
// gives 7.
static void SetFlags(const ReactiveProperty<TutorialHudElements>& set, TutorialHudElements flags, bool areSet) {
    set.value(areSet ? set.value() | flags : TutorialHudElements(int32_t(set.value()) & ~int32_t(flags)));
}

HudController::HudController(const Observable<bool>& dialogExists) {
    _dialogs = dialogExists.Subscribe([this](bool exists) {
        // A repeated true must not save again, as the highlights are already cleared by then and
        // the saved set would be lost.
        if (exists && !_highlightedBeforeDialog) _highlightedBeforeDialog = _highlightedElements.value();
        const auto restored = exists ? std::nullopt : std::exchange(_highlightedBeforeDialog, std::nullopt);
        _highlightedElements.value(restored.value_or(TutorialHudElements::None));
        _changed.OnNext();
    });
}

void HudController::SetElementsHidden(TutorialHudElements elements, bool hidden) {
    SetFlags(_hiddenElements, elements, hidden);
}

void HudController::SetElementsHighlighted(TutorialHudElements elements, bool value) {
    SetFlags(_highlightedElements, elements, value);
}

void HudController::HighlightUnits(std::span<const int32_t>) {
    throw NotSupportedException("HighlightUnits is not implemented.");
}

void HudController::SetTutorialMessagePrefab(const String& name) {
    _messagePrefab = name;
    _changed.OnNext();
}

int32_t HudController::GetCoinsInHold(int32_t playerIndex) const {
    const int32_t* coins = _coinsInHold.Find(playerIndex);
    return coins ? *coins : 0;
}

Disposable HudController::FreezeTime() {
    // The result holds the shared counter and not the controller. With two holders, disposing one
    // takes the count from 2 to 1 and time stays frozen.
    const auto count = [counter = _freeTimeCounter, changed = _changed](int32_t by) {
        *counter += by;
        changed.OnNext();
    };
    count(1);
    return Disposable([count] { count(-1); });
}

Observable<bool> HUDModelExtensions::ObserveElementsHighlighted(const IHudModel& model, TutorialHudElements elements) {
    return model.highlightedElements().Select([elements](TutorialHudElements set) { return (set | elements) == set; });
}

Observable<bool> HUDModelExtensions::ObserveElementsVisible(const IHudModel& model, TutorialHudElements elements) {
    return model.hiddenElements().Select(
        [elements](TutorialHudElements set) { return (int32_t(set) & int32_t(elements)) == 0; });
}

} // namespace Kvd::Ibo::UI::Game

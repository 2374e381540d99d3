/*
 * Passes taps on a tutorial message to the HUD callbacks and reveals the tap-to-continue element
 * late. The view model supplies the base delay, and Bind adds the view's own offset and starts a
 * timer that lives in the returned binding.
 */
#include "Hud/Tutorial/TutorialMessageViewModel.h"

#include "Scene/Application.h"
#include "Streams/DescribeStreams.h"
#include "Streams/Interval.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::UI::Game {

DESCRIBE(ITutorialMessageViewModel, PROPERTIES(prefabName, tapToContinueBaseDelay))
DESCRIBE(TutorialMessageViewModel, BASE(ITutorialMessageViewModel) PROPERTIES(alwaysOn, onTapToContinue))
DESCRIBE(TutorialMessageView, BASE(Component) FIELDS(tapToContinueParent, tapToContinueDelayOffset))

TutorialMessageViewModel::TutorialMessageViewModel(
    String prefabName, const IHudCallbacks& callbacks, float tapToContinueBaseDelay)
    : _prefabName(std::move(prefabName)), _tapToContinueBaseDelay(tapToContinueBaseDelay),
      _forwarding(onTapToContinue.Subscribe([taps = callbacks.onTapToContinuePressed()] { taps.OnNext(); })) {}

Mvvm::BindingHandle TutorialMessageView::Bind(
    std::shared_ptr<ITutorialMessageViewModel> viewModel, const Mvvm::BindingContext&) {
    // Awake must have run before, as it reads whether the template has the element switched on;
    // Bind then switches it off itself.
    if (!viewModel || !_isTapEnabled) return {};
    tapToContinueParent->activeSelf(false);
    const float delay = viewModel->tapToContinueBaseDelay() + tapToContinueDelayOffset;
    return {
        [] {}, Interval(Application::Get().UnscaledFrames(), delay).Take(1).Subscribe([element = tapToContinueParent] {
        // The element may have been destroyed while the timer ran.
        if (element) element->activeSelf(true);
    })};
}

} // namespace Kvd::Ibo::UI::Game

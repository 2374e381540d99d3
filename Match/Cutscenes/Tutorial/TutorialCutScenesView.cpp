#include "Cutscenes/Tutorial/TutorialCutScenesView.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Tutorial::Runtime::Components {

DESCRIBE(TutorialCutScenesView, BASE(Component) FIELDS(intro, dash, gates, garbage, final) ACTIONS(SkipIntro))

void TutorialCutScenesView::Awake() {
    intro->stopped.Subscribe([this] { _isIntroCompleted = true; }).AddTo(_subscriptions);
    dash->stopped.Subscribe([this] { _isDashCompleted = true; }).AddTo(_subscriptions);
    final->stopped.Subscribe([this] { _isFinalCompleted = true; }).AddTo(_subscriptions);
}

void TutorialCutScenesView::Play(Engine::Director& director, bool& isCompleted) {
    isCompleted = false;
    director.Play();
}

void TutorialCutScenesView::SkipIntro() {
    _isIntroCompleted = true;
    intro->Object().activeSelf(false);
}

} // namespace Kvd::Features::Gameplay::Tutorial::Runtime::Components

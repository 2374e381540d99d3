#include "Hud/Dialogs/CutsceneViewModels.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Cutscenes::Presentation {

DESCRIBE(
    CutsceneDialogViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(skippable, letterboxing) ACTIONS(Skip))

bool CutsceneDialogViewModel::OnBackButtonPressed() {
    if (skippable()) Skip();
    return true;
}

} // namespace Kvd::Features::Gameplay::Cutscenes::Presentation

namespace Kvd::Features::Gameplay::SpeechBubbles::Presentation {

DESCRIBE(SpeechBubbleDialogViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(
                                          isLeftSpeaker, isRightSpeaker, lidSpeakerName, lidSpeech) ACTIONS(Next, Skip))

LocalizedStringId SpeechBubbleDialogViewModel::lidSpeakerName() const {
    return (isLeftSpeaker() ? line.leftIsPlayer : line.rightIsPlayer) ? lidPlayerCharacterName : line.lidSpeakerName;
}

} // namespace Kvd::Features::Gameplay::SpeechBubbles::Presentation

#pragma once
#include "Core/Views/CutsceneBindingTargets.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::Gameplay::Cutscenes::Presentation {

// The frame around a cutscene that has taken the controls: letterbox and skip button. The back key skips.
struct CutsceneDialogViewModel final : Ibo::UI::RootDialog<>, Ibo::UI::ICustomBackButtonHandler {
    explicit CutsceneDialogViewModel(std::shared_ptr<const HudControlBindingTarget> model) : model(std::move(model)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }
    bool OnBackButtonPressed() override;
    bool letterboxing() const { return model->letterboxing; }
    bool skippable() const { return model->skippable; }
    void Skip() { skipped = true; }

    const std::shared_ptr<const HudControlBindingTarget> model;
    bool skipped = false;
};
DESCRIBED(CutsceneDialogViewModel)

} // namespace Kvd::Features::Gameplay::Cutscenes::Presentation

namespace Kvd::Features::Gameplay::SpeechBubbles::Presentation {

// A conversation between a speaker on the left and one on the right. The dialog below it skips the scene.
struct SpeechBubbleDialogViewModel final : Ibo::UI::RootDialog<>, Ibo::UI::ICustomBackButtonHandler {
    using Position = Cutscenes::Timeline::SpeechBubbleDialogPosition;

    SpeechBubbleDialogViewModel(LocalizedStringId playerName, Handle<Sprite> playerPortrait)
        : lidPlayerCharacterName(std::move(playerName)), playerCharacterPortrait(std::move(playerPortrait)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool OnBackButtonPressed() override { return false; }

    bool isLeftSpeaker() const { return line.speakerPosition == Position::Left; }
    bool isRightSpeaker() const { return line.speakerPosition == Position::Right; }
    Handle<Sprite> leftPortrait() const { return line.leftIsPlayer ? playerCharacterPortrait : line.leftPortrait; }
    Handle<Sprite> rightPortrait() const { return line.rightIsPlayer ? playerCharacterPortrait : line.rightPortrait; }
    LocalizedStringId lidSpeakerName() const;
    LocalizedStringId lidSpeech() const { return line.lidSpeech; }

    void Next() { isNextRequested = true; }
    void Skip() { isSkipRequested = true; } // skips the remaining lines, but the game offers only to skip the scene

    const LocalizedStringId lidPlayerCharacterName;
    const Handle<Sprite> playerCharacterPortrait;
    Cutscenes::Timeline::SpeechLine line = {.lidSpeakerName = "LID_EMPTY_STRING", .lidSpeech = "LID_EMPTY_STRING"};
    bool isNextRequested = false, isSkipRequested = false;
};
DESCRIBED(SpeechBubbleDialogViewModel)

} // namespace Kvd::Features::Gameplay::SpeechBubbles::Presentation

#pragma once
#include "Scene/Application.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Gameplay {

// A caption over the fight that pauses nothing: the stage intro, "stage cleared" or "out of ammunition".
class StageCaptionViewModel final : public Kvd::Ibo::UI::RootDialog<>, public Kvd::Ibo::UI::ICustomBackButtonHandler {
public:
    // It closes after `Duration` seconds, unless `isOver` decides.
    StageCaptionViewModel(String caption, String text, bool isWarning = false, std::function<bool()> isOver = {})
        : caption(std::move(caption)), text(std::move(text)), isWarning(isWarning), _isOver(std::move(isOver)) {}

    Kvd::Ibo::UI::DialogsStack dialogsStack() const override { return Kvd::Ibo::UI::DialogsStack::common; }
    bool OnBackButtonPressed() override { return false; }
    bool closeRequested() const override {
        return RootDialog::closeRequested() || (_isOver ? _isOver() : Now() >= _endTime);
    }

    String caption, text;
    bool isWarning;

private:
    static constexpr double Duration = 1.8;
    static double Now() { return Application::Get().GetTime().unscaled; }

    const std::function<bool()> _isOver;
    const double _endTime = Now() + Duration;
};
DESCRIBED(StageCaptionViewModel)

} // namespace Gameplay

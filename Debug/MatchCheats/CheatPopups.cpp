/*
 * Builds a popup's buttons and runs the action of the one pressed, through the popup that owns it.
 */
#include "MatchCheats/CheatPopups.h"

#include "Diagnostics/Log.h"
#include "Types/Describe.h"

namespace Gameplay::Cheats::GameplayCheatsDialog::Dialogs {

DESCRIBE(CheatPopupButton, PROPERTIES(caption) ACTIONS(Press))
DESCRIBE(CheatPopup, PROPERTIES(title, msg, buttons, hasField) FIELDS(fieldValue))

void CheatPopupButton::Press() const { popup->CloseAfter(action); }

CheatPopup::CheatPopup(String title, String msg, const std::vector<Button>& given)
    : title(std::move(title)), msg(std::move(msg)) {
    // The buttons are new objects that point back to this popup, so they must not be pressed after
    // it is destroyed.
    for (const Button& button : given)
        if (!button.caption.IsNullOrEmpty()) buttons.Add(std::make_shared<Button>(button.caption, button.action, this));
    if (!buttons.IsEmpty()) return;
    LOG(Error, "ProfileDialogGenericMsgBoxView.Start() >> buttons.Count cannot be less than 1");
    Dispose();
}

void CheatPopup::CloseAfter(const std::function<void()>& action) {
    // The popup is marked closed before the action runs, so a second press does nothing, even one
    // made from within the action.
    if (std::exchange(_isDisposed, true) || !action) return;
    try {
        action();
    } catch (const std::exception&) {
        LOG(Error, ErrorText(std::current_exception()));
    }
}

} // namespace Gameplay::Cheats::GameplayCheatsDialog::Dialogs

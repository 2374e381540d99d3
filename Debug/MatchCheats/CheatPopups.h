#pragma once
#include "Types/List.h"
#include "Types/String.h"
#include "Types/Type.h"

namespace Gameplay::Cheats::GameplayCheatsDialog::Dialogs {

class CheatPopup;

struct CheatPopupButton {
    void Press() const;

    String caption;
    std::function<void()> action;
    CheatPopup* popup = nullptr;
};
DESCRIBED(CheatPopupButton)

// A small dialog over the cheat menu. Each of its buttons closes it, even if the button's action fails.
class CheatPopup {
public:
    using Button = CheatPopupButton;

    // Skips buttons without a caption. Without any button it logs an error, and is closed at once.
    CheatPopup(String title, String msg, const std::vector<Button>& buttons);
    CheatPopup(const CheatPopup&) = delete;

    const String title, msg;
    List<std::shared_ptr<Button>> buttons;
    bool hasField = false; // a text request
    String fieldValue = "";

    bool isDisposed() const { return _isDisposed; }
    // Closes it without running an action.
    void Dispose() { _isDisposed = true; }

private:
    friend CheatPopupButton;
    void CloseAfter(const std::function<void()>& action);

    bool _isDisposed = false;
};
DESCRIBED(CheatPopup)

} // namespace Gameplay::Cheats::GameplayCheatsDialog::Dialogs

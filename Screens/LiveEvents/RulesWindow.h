#pragma once
#include "Shell/GenericWindow/ShowGenericWindow.h"

// Returns what fills a generic window with the rules of an event. Its button, the back key or a press beside it close
// it.
inline std::function<void(GenericWindowViewModel&)> RulesWindow(
    const LocalizedStringId& header, const LocalizedStringId& body, const LocalizedStringId& button) {
    return [=](GenericWindowViewModel& window) {
        window.SetHeader(header);
        window.AddText<Kvd::GenericWindow::Presentation::GenericWindowTextElementLeftViewModel>(body);
        window.AddButton(button, [&window] { window.Close(); });
        window.closeWithBackgroundTap = true;
    };
}

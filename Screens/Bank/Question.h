#pragma once
#include "Shell/GenericWindow/ShowGenericWindow.h"

namespace Kvd::Features::Bank {

// A generic window with a picture, some lines of text and up to two buttons.
struct Question {
    LocalizedStringId header;
    String picture; // none for no picture
    std::vector<String> lines;
    LocalizedStringId accept, refuse; // the captions; an empty one has no button
    Ibo::UI::DialogsStack stack = Ibo::UI::DialogsStack::pendingPurchase;
};

// Returns whether the player has accepted; the back key refuses. The token cancels the task and closes the window.
Async<bool> Ask(std::shared_ptr<ShowGenericWindowViewModel> show, Question question, CancellationToken token);

} // namespace Kvd::Features::Bank

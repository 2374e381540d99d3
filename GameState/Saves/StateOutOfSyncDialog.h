#pragma once
#include "Saves/StateSynchronizationChecker.h"

namespace Kvd::StateSynchronizationChecker::Presentation {

// What the player is told when the states differ, for callers that can show windows.
struct StateOutOfSyncDialog {
    struct Button {
        String textLid;
        std::function<void()> press; // the window stays open
    };

    // The second button shares the files that lie in the folder by then.
    StateOutOfSyncDialog(const StatesOutOfSyncException& error, std::function<void()> doSoftRestart,
        std::function<void(const List<String>& paths)> share, const String& dumpFolder);

    const String headerLid, body;
    const Button buttons[2];
};

} // namespace Kvd::StateSynchronizationChecker::Presentation

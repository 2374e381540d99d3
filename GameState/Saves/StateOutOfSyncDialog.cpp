#include "Saves/StateOutOfSyncDialog.h"

#include "Files/Files.h"

namespace Kvd::StateSynchronizationChecker::Presentation {

StateOutOfSyncDialog::StateOutOfSyncDialog(const StatesOutOfSyncException& error, std::function<void()> doSoftRestart,
    std::function<void(const List<String>& paths)> share, const String& dumpFolder)
    : headerLid("LID_STATES_OUT_OF_SYNC_ERROR_TITLE"), body(error.Message()),
      buttons{{"LID_RELOAD", std::move(doSoftRestart)},
          {"LID_STATES_OUT_OF_SYNC_SHARE_BUTTON_TEXT",
              [share = std::move(share), dumpFolder] { share(Files::Below(dumpFolder)); }}} {}

} // namespace Kvd::StateSynchronizationChecker::Presentation

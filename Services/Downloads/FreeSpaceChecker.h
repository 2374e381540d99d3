#pragma once
#include "Downloads/DiskSpace.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::FreeSpaceChecker {

// Tells the player that the disk is nearly full, and finishes when the dialog is closed.
struct ShowOutOfMemoryDialog : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

class FreeSpaceChecker final : public std::enable_shared_from_this<FreeSpaceChecker> {
public:
    FreeSpaceChecker(GetRemainingDiskSpace getRemainingDiskSpace, ShowOutOfMemoryDialog showDialog)
        : _getRemainingDiskSpace(std::move(getRemainingDiskSpace)), _showDialog(std::move(showDialog)) {}

    // Returns whether so many megabytes are free. If not, it first shows the dialog and waits until that is closed.
    Async<bool> Check(int32_t freeSpaceRequirementMB);

private:
    GetRemainingDiskSpace _getRemainingDiskSpace;
    ShowOutOfMemoryDialog _showDialog;
};
using IFreeSpaceChecker = FreeSpaceChecker;

} // namespace Kvd::Features::FreeSpaceChecker

#include "Mvvm/CollectionAdapter.h"

#include "Streams/FirstError.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

void CollectionAdapter::Replay(const std::vector<EditOperation>& edits,
    const std::function<void(const EditOperation& edit, int32_t index)>& take) const {
    using enum CollectionChange::Kind;
    if (edits.empty()) return;
    FirstError error;
    const auto tell = [&](CollectionChange change) { error.Guard([&] { _changes.OnNext(change); }); };
    struct Replaying {
        bool& flag;
        explicit Replaying(bool& flag) : flag(flag) { flag = true; }
        ~Replaying() { flag = false; }
    } const replaying(_isReplaying);
    tell({Started});
    ForEachEdit(edits, [&](const EditOperation& edit, int32_t index) {
        take(edit, index);
        tell({edit.kind == EditOperation::Kind::Insert ? ItemInserted : ItemDeleted, index});
    });
    tell({Completed});
    error.Raise();
}

DESCRIBE(CollectionAdapter)

} // namespace Kvd::Mvvm

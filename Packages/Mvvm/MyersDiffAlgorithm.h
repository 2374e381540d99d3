#pragma once

namespace Kvd::Mvvm {

// A step that turns an old list into a new one.
struct EditOperation {
    enum class Kind : uint8_t { Delete = 1, Insert = 2 };

    Kind kind;
    // Index in the old list: the item that is deleted, or the one before which the new item is inserted.
    int32_t originalIndex;
    // Index of the inserted item in the new list; -1 for a deletion.
    int32_t modifiedIndex = -1;

    friend bool operator==(const EditOperation&, const EditOperation&) = default;
};

// The fewest steps that turn one list into another, from the front to the back.
std::vector<EditOperation> Diff(int32_t originalCount, int32_t modifiedCount,
    const std::function<bool(int32_t original, int32_t modified)>& areEqual);

// Goes through the steps with the place that each has in a list on which all steps before it were taken.
template<class F> void ForEachEdit(const std::vector<EditOperation>& edits, F take) {
    int32_t offset = 0;
    for (const EditOperation& edit : edits) {
        take(edit, edit.originalIndex + offset);
        offset += edit.kind == EditOperation::Kind::Insert ? 1 : -1;
    }
}

} // namespace Kvd::Mvvm

#pragma once

namespace Jub::RxMvvm {

// A step on a list; its places are those after all steps before it.
struct EditOperation {
    enum class Kind : uint8_t { Replace, Insert, Remove };

    Kind kind;
    int32_t sourceIndex;
    int32_t destIndex; // of the new list's item that comes; it says nothing where one is removed

    friend bool operator==(const EditOperation&, const EditOperation&) = default;
};

// The shortest script that turns one list into another, if it is short: looked for only as far as items have moved by
// no more places than the limit. Nothing when the lists differ by more. More than 32,767 items are an error.
std::optional<std::vector<EditOperation>> FindEditSequence(int32_t sourceCount, int32_t destCount,
    const std::function<bool(int32_t source, int32_t dest)>& areEqual, int32_t editsLimit);

} // namespace Jub::RxMvvm

#pragma once
#include "Mvvm/MyersDiffAlgorithm.h"
#include "Streams/Subject.h"
#include "Types/Any.h"

namespace Kvd::Mvvm {

// What a collection reports to its controls: that it begins to change, each single change once it was made, and that it
// is done.
struct CollectionChange {
    enum class Kind : uint8_t { Started, ItemDeleted, ItemInserted, Completed };

    Kind kind;
    int32_t index = -1;

    friend bool operator==(const CollectionChange&, const CollectionChange&) = default;
};

// The items that a list control shows, whatever holds them.
class CollectionAdapter {
public:
    virtual ~CollectionAdapter() = default;
    CollectionAdapter() = default;
    CollectionAdapter(const CollectionAdapter&) = delete;
    CollectionAdapter& operator=(const CollectionAdapter&) = delete;

    virtual int32_t Count() const = 0;
    // Returns an item as of the last reported change, whatever has changed in the collection since then.
    virtual Any GetItem(int32_t index) const = 0;
    // Index of the first equal item, or -1.
    virtual int32_t IndexOf(const Any& item) const = 0;
    // Looks for changes.
    virtual void Update() = 0;

    const Observable<CollectionChange>& ObserveChanges() const { return _changes; }

protected:
    // Takes the steps one by one and reports each. A subscriber's error stops neither the others nor the next step.
    void Replay(const std::vector<EditOperation>& edits,
        const std::function<void(const EditOperation& edit, int32_t index)>& take) const;
    // Is it reporting changes? It doesn't look for others meanwhile.
    bool IsReplaying() const { return _isReplaying; }

private:
    Subject<CollectionChange> _changes;
    mutable bool _isReplaying = false;
};
DESCRIBED(CollectionAdapter)

} // namespace Kvd::Mvvm

#pragma once
#include "Records/Drops.h"
#include "Rules/Numbers/SystemRandomGenerator.h"

namespace Kvd::Features::DropCounters {

// How far a drop counter is.
struct DropCounterData {
    Decimal countToNextActivation;
    int64_t activationCount = 0;

    friend bool operator==(const DropCounterData&, const DropCounterData&) = default;
};

DESCRIBED(DropCounterData)
using DropCounters = Map<Ref<DropCounterRef>, DropCounterData>;

struct DroppedItem {
    Ref<DropItemRef> item;
    int64_t count = 0;
};

// The drop counters of one run, and what they have dropped.
class GameplayDrop {
public:
    // What the weight of an item or of a trigger becomes.
    using ItemWeight = std::function<Decimal(Ref<DropItemRef> item, const Decimal& weight)>;
    using TriggerWeight = std::function<Decimal(Ref<DropCounterRef> counter, const Decimal& weight)>;

    explicit GameplayDrop(IRandomGenerator& random) : _random(random) {}

    // A counter that is new, with nothing but zeros, draws where it starts.
    void SetCounters(const DropCounters& counters);
    // Adds those that are missing. Each then counts until the run ends.
    void EnsureCounters(const DropCounters& counters);

    const DropCounters& GetCounters() const { return _counters; }
    const DropCounterData& GetCounterValue(Ref<DropCounterRef> counter) const { return _counters.Get(counter); }
    // What counts in the result of the run.
    const Map<Ref<DropItemRef>, int64_t>& GetSummaryDrop() const { return _summary; }

    // Returns what drops now, until the next call. Rules may be absent.
    const List<DroppedItem>& TriggerCounters(
        const EntityRefId& triggerId, const ItemWeight& itemWeight, const TriggerWeight& triggerWeight);

private:
    Decimal DrawStart(const DropCounterRef& counter);
    void Drop(const DropCounterRef& counter, const ItemWeight& itemWeight);
    Ref<DropItemRef> Roll(const DropCounterRef& counter, const ItemWeight& itemWeight);

    IRandomGenerator& _random;
    DropCounters _counters;
    Map<Ref<DropItemRef>, int64_t> _summary;
    List<DroppedItem> _dropped;
};

} // namespace Kvd::Features::DropCounters

using Kvd::Features::DropCounters::DropCounterData;
using Kvd::Features::DropCounters::DropCounters;
using Kvd::Features::DropCounters::DroppedItem;
using Kvd::Features::DropCounters::GameplayDrop;

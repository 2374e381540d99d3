#pragma once
#include "Records/Sorters.h"
#include "Reference/Reference.h"

namespace Kvd::Meta {

// Makes comparators from `EntitySorterRef` records: ids.Sort(sorters.GetSorter(questsSorter))
class EntitySorterModel {
public:
    explicit EntitySorterModel(std::shared_ptr<const IReference> reference) : _reference(std::move(reference)) {}

    // Returns a comparator of record ids. An absent id sorts last.
    auto GetSorter(Ref<EntitySorterRef> sorter) const {
        return [this, sorter](const EntityRefId& a, const EntityRefId& b) {
            if (a.IsNull() || b.IsNull()) return !a.IsNull();
            return Compare(*sorter, a, b) < 0;
        };
    }

private:
    std::strong_ordering Compare(const EntitySorterRef& sorter, const EntityRefId& a, const EntityRefId& b) const;
    double RankOf(const EntitySorterRef& sorter, const EntityRefId& id) const;

    std::shared_ptr<const IReference> _reference;
    mutable int32_t _depth = 0;
};

} // namespace Kvd::Meta

using Kvd::Meta::EntitySorterModel;

#include "Rules/EntitySorterModel.h"

#include "Rules/Nesting.h"

namespace Kvd::Meta {

namespace {

using namespace Portable::Reference;

constexpr double Last = std::numeric_limits<double>::infinity();

double PlaceIn(const List<String>& names, const String& name) {
    const int32_t index = names.IndexOf(name);
    return index < 0 ? Last : index;
}

// A number or truth value of a record that has one of this name.
std::optional<double> Read(Ref<EntityRef> record, std::string_view name) {
    if (!record) return {};
    const Type& type = TypeOf(*record);
    const Member* member = type.FindMember(name);
    if (!member) return {};
    const void* value = member->Find(const_cast<EntityRef*>(record.Get()));
    if (member->type().kind == Kind::Floating) return *static_cast<const float*>(value);
    return member->type().ReadInteger(value);
}

} // namespace

std::strong_ordering EntitySorterModel::Compare(
    const EntitySorterRef& sorter, const EntityRefId& a, const EntityRefId& b) const {
    const Nesting nesting(_depth);
    const double rankA = RankOf(sorter, a), rankB = RankOf(sorter, b);
    const bool isAlphabetical = !sorter.nextSorter || dynamic_cast<const EntitySorterByAlphabetRef*>(&sorter);
    const std::strong_ordering order = rankA != rankB
                                           ? rankA < rankB ? std::strong_ordering::less : std::strong_ordering::greater
                                       : isAlphabetical ? a.id <=> b.id
                                                        : Compare(*sorter.nextSorter, a, b);
    return sorter.isDescending ? 0 <=> order : order;
}

double EntitySorterModel::RankOf(const EntitySorterRef& sorter, const EntityRefId& id) const {
    if (const auto* listed = dynamic_cast<const EntitySorterByRefIdRef*>(&sorter))
        return PlaceIn(listed->refIdsOrder, id);
    const Ref<EntityRef> record = _reference->Find<EntityRef>(id);
    if (const auto* byType = dynamic_cast<const EntitySorterByTypeRef*>(&sorter))
        return record ? PlaceIn(byType->typesOrder, TypeOf(*record).name) : Last;
    if (dynamic_cast<const EntitySorterByOrderRef*>(&sorter)) return Read(record, "order").value_or(Last);
    if (dynamic_cast<const EntitySorterByPinnedRef*>(&sorter)) return -Read(record, "pinned").value_or(-Last);
    return 0;
}

} // namespace Kvd::Meta

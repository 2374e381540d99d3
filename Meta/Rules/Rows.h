#pragma once
#include "Current/Tracked.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Meta {

// Adds to a counter in the saved state. The sum saturates at the limits of the member's type.
template<class Row, std::integral N> void Increase(Tracked<Row> row, N Row::* member, int64_t by = 1) {
    using Limits = std::numeric_limits<N>;
    row.Set(member, N(std::clamp<__int128>(__int128{(*row).*member} + by, Limits::min(), Limits::max())));
}

// Returns the ids of the rows that `TrackedTable::All` or `Where` selected, in table order.
template<class Rows> auto IdsOf(const Rows& rows) {
    List<decltype((*rows.begin()).id())> ids;
    for (const auto& row : rows) ids.Add(row.id());
    return ids;
}

// Returns one id per entry of `list`, each made of `owner` and the entry's position.
template<class TId, class T> List<TId> IndexIdsOf(const List<T>& list, auto... owner) {
    List<TId> ids;
    for (int32_t index = 0; index < list.Count(); index++) ids.Add({owner..., index});
    return ids;
}

// Returns the entry nearest to `index`: a saved index may lie past a list that became shorter. Throws for an empty
// list.
template<class T> const T& ClampedAt(const List<T>& list, int32_t index) {
    return list[std::max(std::min(index, list.Count() - 1), 0)];
}

} // namespace Kvd::Meta

using Kvd::Meta::ClampedAt;
using Kvd::Meta::IdsOf;
using Kvd::Meta::Increase;
using Kvd::Meta::IndexIdsOf;

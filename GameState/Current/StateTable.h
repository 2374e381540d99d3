#pragma once
#include "Current/Forward.h"
#include "Types/Describe.h"

namespace Kvd::Metagame {

// Rows of the saved state by their ids.
template<class Row> struct StateTable {
    int32_t nextId = 0; // of the next row; none is given twice
    Map<RowId<Row>, std::shared_ptr<Row>> items;
};

// Returns the type of a table's rows, or nullptr when the type is no table.
const Type* RowTypeOf(const Type& type);

template<class Row> const Type& DescribeType(Tag<StateTable<Row>>) {
    using Self = StateTable<Row>;
    static const Type& type =
        TypeBuilder("Kvd::Metagame::StateTable", "StateTable", ClassShape<Self>()) FIELDS(nextId, items).Done();
    return type;
}

} // namespace Kvd::Metagame

using Kvd::Metagame::StateTable;

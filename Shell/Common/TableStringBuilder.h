#pragma once
#include "Types/List.h"
#include "Types/String.h"

namespace Kvd::Ibo::UI {

// Formats rows of cells as a table of plain text, with the first row as its head.
class TableStringBuilder final {
public:
    TableStringBuilder& Clear();
    TableStringBuilder& AddLine(const List<String>& cells);
    // Cells are aligned to the right. Returns the empty text without any rows.
    String BuildString(int32_t leftPadding = 0) const;

private:
    std::vector<List<String>> _table;
    std::vector<int32_t> _columnWidths;
};

} // namespace Kvd::Ibo::UI

#include "Shell/Common/TableStringBuilder.h"

namespace Kvd::Ibo::UI {

TableStringBuilder& TableStringBuilder::Clear() { return *this = {}; }

TableStringBuilder& TableStringBuilder::AddLine(const List<String>& cells) {
    _columnWidths.resize(std::max<size_t>(_columnWidths.size(), cells.Count()));
    for (int32_t i = 0; i < cells.Count(); i++) _columnWidths[i] = std::max(_columnWidths[i], cells[i].Length());
    _table.push_back(cells.Clone());
    return *this;
}

String TableStringBuilder::BuildString(int32_t leftPadding) const {
    if (_table.empty()) return "";
    const auto lineOf = [&](const List<String>& cells, char filler, const char* joint) {
        std::string line(leftPadding, ' ');
        for (int32_t i = 0; i < std::ssize(_columnWidths); i++) {
            const String cell = i < cells.Count() ? cells[i] : "";
            line.append(i > 0 ? joint : "").append(_columnWidths[i] - cell.Length(), filler).append(cell.View());
        }
        return String(line);
    };
    const String separator = lineOf({}, '-', "-+-");
    List<String> lines{separator};
    for (size_t row = 0; row < _table.size(); row++) {
        lines.Add(lineOf(_table[row], ' ', " | "));
        if (row == 0 || row + 1 == _table.size()) lines.Add(separator);
    }
    return String::Join("\n", lines);
}

} // namespace Kvd::Ibo::UI

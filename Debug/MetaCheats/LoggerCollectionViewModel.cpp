#include "MetaCheats/LoggerCollectionViewModel.h"

#include "Text/Format.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(CheatPaginatorViewModel, PROPERTIES(page) ACTIONS(OnPageDecrease, OnPageIncrease))
DESCRIBE(LoggerRecordViewModel, PROPERTIES(text) ACTIONS(OnClick))
DESCRIBE(LoggerCollectionViewModel, PROPERTIES(logs))
DESCRIBE(LogDialogViewModel, BASE(IRootDialogNoRxViewModel) PROPERTIES(collection, paginator) ACTIONS(Back))

Disposable LoggerCollectionViewModel::SwitchToCategory(const ReadOnlyReactiveCollection<Record>& collection) {
    _shown.Clear();
    for (const Record& record : collection) _shown.Add(record);
    return collection.ObserveAdd().Subscribe([shown = _shown](const auto& added) mutable { shown.Add(added.value); });
}

void LoggerCollectionViewModel::HistoryBack() {
    _shown.Clear();
    for (const Record& category : categories) _shown.Add(category);
}

LogDialogViewModel::LogDialogViewModel(std::string_view log) {
    const List<String> all = String(log).Split("\n");
    for (const std::string_view level : {"", "ERROR", "WARNING", "INFO"}) {
        std::vector<String> lines;
        for (int32_t i = all.Count() - 1; i >= 0; i--)
            if (!all[i].IsNullOrEmpty() && all[i].Contains(level)) lines.push_back(all[i]);
        collection->categories.Add(std::make_shared<LoggerRecordViewModel>(
            Format("{0} ({1})", level.empty() ? "ALL" : level, lines.size()), [this, lines] { Open(lines); }));
    }
    Back();
}

void LogDialogViewModel::Back() {
    paginator = nullptr;
    collection->HistoryBack();
}

void LogDialogViewModel::Open(const std::vector<String>& lines) {
    constexpr size_t pageSize = 20;
    const auto showPage = [this, lines](int32_t page) {
        ReactiveCollection<LoggerCollectionViewModel::Record> records;
        for (size_t i = (page - 1) * pageSize; i < std::min(page * pageSize, lines.size()); i++)
            records.Add(std::make_shared<LoggerRecordViewModel>(lines[i]));
        collection->SwitchToCategory(records).Dispose();
    };
    paginator = std::make_shared<CheatPaginatorViewModel>(
        1, showPage, [count = lines.size()](int32_t page) { return page >= 1 && (page - 1) * pageSize < count; });
}

} // namespace Kvd::Ibo::UI::Meta

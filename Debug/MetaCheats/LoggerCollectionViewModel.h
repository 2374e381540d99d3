#pragma once
#include "RxMvvm/SelectionCollection.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

// A page number with buttons for the previous and the next page.
class CheatPaginatorViewModel final {
public:
    // Calls `onChange` with the start page, and after every change.
    CheatPaginatorViewModel(
        int32_t startPage, std::function<void(int32_t)> onChange, std::function<bool(int32_t)> canChangePage)
        : page(startPage), _canChangePage(std::move(canChangePage)), _changes(page.Subscribe(std::move(onChange))) {}

    const ReactiveProperty<int32_t> page;

    void OnPageDecrease() const { TurnTo(page.value() - 1); }
    void OnPageIncrease() const { TurnTo(page.value() + 1); }

private:
    void TurnTo(int32_t candidate) const {
        if (_canChangePage(candidate)) page.value(candidate);
    }

    std::function<bool(int32_t)> _canChangePage;
    Disposable _changes;
};
DESCRIBED(CheatPaginatorViewModel)

struct LoggerRecordViewModel {
    void OnClick() const {
        if (const auto action = onClick) action(); // a copy, as the action may remove this record
    }

    String text;
    std::function<void()> onClick;
};
DESCRIBED(LoggerRecordViewModel)

// Shows either the categories of a log or the records of one category.
class LoggerCollectionViewModel final {
public:
    using Record = std::shared_ptr<LoggerRecordViewModel>;

    List<Record> categories;
    const Jub::RxMvvm::SelectionCollection<Record>& logs() const { return _logs; }

    // Shows the records, and those that are added later until the result is disposed.
    Disposable SwitchToCategory(const ReadOnlyReactiveCollection<Record>& collection);
    void HistoryBack();

private:
    ReactiveCollection<Record> _shown;
    Jub::RxMvvm::SelectionCollection<Record> _logs{_shown};
};
DESCRIBED(LoggerCollectionViewModel)

// Shows the lines of a log by level, newest first and a page at a time.
class LogDialogViewModel final : public RootDialog<> {
public:
    explicit LogDialogViewModel(std::string_view log);

    DialogsStack dialogsStack() const override { return DialogsStack::dialogs; }

    const std::shared_ptr<LoggerCollectionViewModel> collection = std::make_shared<LoggerCollectionViewModel>();
    std::shared_ptr<CheatPaginatorViewModel> paginator; // null while the categories are shown

    void Back();

private:
    void Open(const std::vector<String>& lines);
};
DESCRIBED(LogDialogViewModel)

} // namespace Kvd::Ibo::UI::Meta

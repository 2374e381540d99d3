#include "MetaCheats/CheatOptionsDialogViewModel.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(CheatOptionViewModel, PROPERTIES(name) ACTIONS(Select))
DESCRIBE(CheatOptionsDialogViewModel, BASE(IRootDialogNoRxViewModel) PROPERTIES(title, options))

CheatOptionsDialogViewModel::CheatOptionsDialogViewModel(String title, const List<String>& texts)
    : title(std::move(title)) {
    for (int32_t i = 0; i < texts.Count(); i++)
        options.Add(std::make_shared<CheatOptionViewModel>(texts[i], [this, i] {
            selectedIndex = i;
            Close();
        }));
}

Async<String> CheatOptionsDialogViewModel::Show(
    std::shared_ptr<Root::IRootViewModel> root, String title, List<String> texts) {
    const auto dialog = std::make_shared<CheatOptionsDialogViewModel>(title, texts);
    co_await root->ShowDialog(dialog);
    co_return dialog->selectedIndex ? texts[*dialog->selectedIndex] : String(nullptr);
}

} // namespace Kvd::Ibo::UI::Meta

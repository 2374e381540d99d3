#pragma once
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

struct CheatOptionViewModel {
    void Select() const { onSelect(); }

    String name;
    std::function<void()> onSelect;
};
DESCRIBED(CheatOptionViewModel)

// Offers a list of texts, and closes when one is chosen.
class CheatOptionsDialogViewModel final : public RootDialog<> {
public:
    CheatOptionsDialogViewModel(String title, const List<String>& texts);

    // Completes with the chosen text, or with an absent one if the dialog was closed otherwise.
    static Async<String> Show(std::shared_ptr<Root::IRootViewModel> root, String title, List<String> texts);

    DialogsStack dialogsStack() const override { return DialogsStack::dialogs; }

    const String title;
    List<std::shared_ptr<CheatOptionViewModel>> options;
    std::optional<int32_t> selectedIndex;
};
DESCRIBED(CheatOptionsDialogViewModel)

} // namespace Kvd::Ibo::UI::Meta

#pragma once
#include "Localization/Localization.h"
#include "Records/Forward/Game.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/GenericWindow/GenericWindowElements.h"

namespace Kvd::GenericWindow::Presentation {

// A message with buttons. The caller fills it before showing it.
class GenericWindowViewModel final : public Ibo::UI::RootDialog<>,
                                     public Ibo::UI::INamedWindowViewModel,
                                     public Ibo::UI::ICustomBackButtonHandler {
public:
    explicit GenericWindowViewModel(std::shared_ptr<const ILocalization> localization)
        : _localization(std::move(localization)) {}

    String header;
    Ref<ColorRef> headerBackgroundColor;
    GenericWindowElements bodyPrototype;
    List<std::shared_ptr<GenericWindowTextButtonViewModel>> buttons;
    bool closeWithBackgroundTap = false; // the back key does the same
    Ibo::UI::DialogsStack stack = Ibo::UI::DialogsStack::dialogs;
    String logName;
    std::function<void()> backButtonAction; // what the back key does instead

    void SetHeader(const LocalizedStringId& id) { header = _localization->GetStringSafe(id); }
    // Adds a line to the body: a text, or a GenericWindowWarningViewModel.
    template<class T = GenericWindowTextElementViewModel> void AddText(const LocalizedStringId& id) {
        bodyPrototype.Add(std::make_shared<T>(_localization->GetStringSafe(id)));
    }
    template<class T = GenericWindowTextButtonViewModel>
    void AddButton(const LocalizedStringId& caption, std::function<void()> onClick) {
        buttons.Add(std::make_shared<T>(_localization->GetStringSafe(caption), std::move(onClick)));
    }

    Ibo::UI::DialogsStack dialogsStack() const override { return stack; }
    String name() const override { return logName; }
    bool OnBackButtonPressed() override {
        if (backButtonAction)
            backButtonAction();
        else if (closeWithBackgroundTap)
            Close();
        return true;
    }

private:
    std::shared_ptr<const ILocalization> _localization;
};
DESCRIBED(GenericWindowViewModel)

} // namespace Kvd::GenericWindow::Presentation

using Kvd::GenericWindow::Presentation::GenericWindowViewModel;

#pragma once
#include "Localization/Localization.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

using Root::IHintViewModel;

// A short text over everything, which its view hides after a while.
class TextHintViewModel final : public IHintViewModel {
public:
    explicit TextHintViewModel(String text) : text(std::move(text)) {}

    void Hide() override { _hide.OnNext(); }
    Observable<> ObserveHide() const override { return _hide; }

    const String text;

private:
    Subject<> _hide;
};
DESCRIBED(TextHintViewModel)

struct ShowTextHint : std::function<void(const String& text)> {
    using function::function;
};
// Shows the id itself when it has no text.
struct ShowLocalizedTextHint : std::function<void(const LocalizedStringId& text)> {
    using function::function;
};

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::ShowLocalizedTextHint;
using Kvd::Ibo::UI::Meta::ShowTextHint;

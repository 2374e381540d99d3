#include "DamageCheck/SettingViewModels.h"

#include "Text/Format.h"
#include "Text/Parse.h"
#include "Types/Describe.h"

namespace Kvd::Features::DPSChecking::Presentation {

DESCRIBE(SettingViewModel, PROPERTIES(caption))
DESCRIBE(ChoiceSettingViewModel, BASE(SettingViewModel) PROPERTIES(selected) ACTIONS(Choose))
DESCRIBE(NumberSettingViewModel, BASE(SettingViewModel) PROPERTIES(text, isValid))
DESCRIBE(EquipmentSlotSettingViewModel, PROPERTIES(item, tier, level))

void ChoiceSettingViewModel::Select(const String& option) const {
    if (const int32_t index = options().IndexOf(option); index >= 0) _source.select(index);
}

Async<> ChoiceSettingViewModel::AwaitChoice() {
    const String chosen = co_await _showOptions(caption, options());
    Select(chosen);
}

String NumberSettingViewModel::text() const {
    return !_typed.IsNull() && _read() == _valueWhenTyped ? _typed : Format("{0}", _read());
}

void NumberSettingViewModel::text(const String& typed) {
    if (const std::optional<float> number = ParseNumber(typed)) _write(*number);
    _typed = typed;
    _valueWhenTyped = _read();
}

std::optional<float> NumberSettingViewModel::ParseNumber(const String& typed) const {
    const std::optional<float> number = TryParse<float>(typed);
    return number && *number >= 0 && *number <= _maximum ? number : std::nullopt;
}

} // namespace Kvd::Features::DPSChecking::Presentation

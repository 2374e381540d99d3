#pragma once
#include "Streams/ReactiveCommand.h"
#include "Streams/ReactiveProperty.h"

namespace Gameplay {

// A button that inverts a flag. Not used by the game.
class ButtonSwitchViewModel final {
public:
    explicit ButtonSwitchViewModel(const ReactiveProperty<bool>& stateSource)
        : isEnabled(stateSource), _switching(switchButton.Subscribe([this] { isEnabled.value(!isEnabled.value()); })) {}

    const ReactiveProperty<bool> isEnabled;
    const ReactiveCommand<> switchButton;

private:
    const Disposable _switching;
};

} // namespace Gameplay

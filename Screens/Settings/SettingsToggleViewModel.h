#pragma once
#include "Mvvm/Versioned.h"
#include "Streams/ReactiveProperty.h"

namespace Kvd::Settings::Presentation {

// A switch over a flag that is kept elsewhere.
class SettingsToggleViewModel final {
public:
    SettingsToggleViewModel(std::function<bool()> read, std::function<void(bool)> write)
        : _read(std::move(read)), _write(std::move(write)) {}
    explicit SettingsToggleViewModel(const ReactiveProperty<bool>& flag)
        : SettingsToggleViewModel([flag] { return flag.value(); }, [flag](bool isOn) { flag.value(isOn); }) {}

    bool isEnabled() const { return _read(); }
    void isEnabled(bool isOn) {
        if (isOn != isEnabled()) _write(isOn);
    }
    void Toggle() { _write(!isEnabled()); }

private:
    const std::function<bool()> _read;
    const std::function<void(bool)> _write;
};
DESCRIBED(SettingsToggleViewModel)

using SettingsToggle = const std::shared_ptr<SettingsToggleViewModel>;

} // namespace Kvd::Settings::Presentation

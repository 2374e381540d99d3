#pragma once
#include "Cheats/CheatParamViewModels.h"

// The rows of the damage-check window. Each reads and writes one setting through callbacks.
namespace Kvd::Features::DPSChecking::Presentation {

class SettingViewModel {
public:
    explicit SettingViewModel(String caption) : caption(std::move(caption)) {}
    virtual ~SettingViewModel() = default;

    const String caption;
};
DESCRIBED(SettingViewModel)

// A setting that is one of a list of options.
class ChoiceSettingViewModel final : public SettingViewModel {
public:
    struct Source {
        std::function<List<String>()> getOptions;
        std::function<String()> getSelected;
        std::function<void(int32_t index)> select;
    };

    ChoiceSettingViewModel(String caption, Source source, Cheats::Mvvm::ShowCheatOptions showOptions)
        : SettingViewModel(std::move(caption)), _source(std::move(source)), _showOptions(std::move(showOptions)) {}

    List<String> options() const { return _source.getOptions(); }
    String selected() const { return _source.getSelected(); }
    // Ignores a text that is none of the options.
    void Select(const String& option) const;
    // Asks the developer to choose an option.
    void Choose() { AwaitChoice().Detach(); }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> AwaitChoice();

    const Source _source;
    const Cheats::Mvvm::ShowCheatOptions _showOptions;
    mutable TaskScope _tasks;
};
DESCRIBED(ChoiceSettingViewModel)

// A number that is typed. A text that is no number from 0 to `maximum` leaves the setting as it was.
class NumberSettingViewModel final : public SettingViewModel {
public:
    NumberSettingViewModel(String caption, float maximum, std::function<float()> read, std::function<void(float)> write)
        : SettingViewModel(std::move(caption)), _maximum(maximum), _read(std::move(read)), _write(std::move(write)) {}

    // Returns what was typed, until the setting changes in another way.
    String text() const;
    void text(const String& typed);
    bool isValid() const { return ParseNumber(text()).has_value(); }

private:
    std::optional<float> ParseNumber(const String& typed) const;

    const float _maximum;
    const std::function<float()> _read;
    const std::function<void(float)> _write;
    String _typed = nullptr;
    float _valueWhenTyped = 0;
};
DESCRIBED(NumberSettingViewModel)

// An item with its tier and its level.
struct EquipmentSlotSettingViewModel {
    std::shared_ptr<ChoiceSettingViewModel> item;
    std::shared_ptr<NumberSettingViewModel> tier, level;
};
DESCRIBED(EquipmentSlotSettingViewModel)

} // namespace Kvd::Features::DPSChecking::Presentation

#pragma once
#include "DI/OwnScope.h"
#include "DamageCheck/DPSConfigPresetManagement.h"
#include "DamageCheck/SettingViewModels.h"
#include "Mvvm/Command.h"
#include "Rules/PlayRules.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::DPSChecking::Presentation {

// Opens the damage-check window. It is a service of the meta scope.
struct ShowDPSCheckingConfigWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

// Assembles a hero's build and a target, keeps them as presets, and starts a test match with them.
class DPSCheckingConfigWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    // `config` outlives the window, which a match closes. An empty one is filled with the defaults.
    DPSCheckingConfigWindowViewModel(
        std::shared_ptr<DPSCheckingConfig> config, std::shared_ptr<PlayRules> rules, OwnScope scope);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    List<std::shared_ptr<SettingViewModel>> heroSettings, targetSettings;
    List<std::shared_ptr<EquipmentSlotSettingViewModel>> equipmentSlots;
    List<std::shared_ptr<ChoiceSettingViewModel>> abilityLevels;

    bool overrideAttackTotal() const { return _config->overrideAttackTotal; }
    void overrideAttackTotal(bool value) { _config->overrideAttackTotal = value; }
    std::shared_ptr<NumberSettingViewModel> typedAttackTotal;
    float attackTotal() const { return GetSummary().attackTotal; }
    float healthTotal() const { return GetSummary().healthTotal; }
    float totalPower() const { return attackTotal() + healthTotal(); }

    String preset = "";         // the name to save under
    String selectedPreset = ""; // the name to load or delete
    std::shared_ptr<ChoiceSettingViewModel> presets;
    String presetError() const { return _presetManagement.lastError(); }
    std::shared_ptr<Mvvm::Command> savePreset, loadPreset, deletePreset, loadLevel;

private:
    // `field` returns the setting in the current configuration.
    template<class Field, class Options>
    std::shared_ptr<ChoiceSettingViewModel> MakeChoice(String caption, Field field, Options options);
    template<class Field>
    std::shared_ptr<NumberSettingViewModel> MakeNumber(String caption, float maximum, Field field);
    Cheats::Mvvm::ShowCheatOptions MakeOptionsDialog() const;

    void SetupDefaultConfig();
    template<class T> void Assign(Ref<T>& setting, Ref<T> record) { setting = record; }
    // Another hero starts at his first level and evolution, without a talent.
    void Assign(Ref<HeroRef>& setting, Ref<HeroRef> hero);
    void AddHeroSettings();
    void AddSlots();
    void AddTargetSettings();
    void AddPresetCommands();
    void LoadPreset();
    void LoadDPSCheckingLevel() const;
    OutfitSummary GetSummary() const;

    const std::shared_ptr<DPSCheckingConfig> _config;
    const std::shared_ptr<PlayRules> _playRules;
    const IReference& _reference;
    const OwnScope _scope;
    DPSConfigPresetManagement _presetManagement;
    Disposable _focusChanges;
};
DESCRIBED(DPSCheckingConfigWindowViewModel)

} // namespace Kvd::Features::DPSChecking::Presentation

using Kvd::Features::DPSChecking::Presentation::ShowDPSCheckingConfigWindow;

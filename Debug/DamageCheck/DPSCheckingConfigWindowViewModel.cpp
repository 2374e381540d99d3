/*
 * Lets the user edit one shared configuration through setting view models. Each setting holds
 * callbacks that read and write a member of that configuration, and each choice computes its
 * options on demand, so the lists follow the chosen hero. Loading a preset overwrites the contents
 * of the same object, which keeps the callbacks valid. The totals and the options of the test
 * match are derived from the configuration whenever they are asked for.
 */
#include "DamageCheck/DPSCheckingConfigWindowViewModel.h"

#include "DamageCheck/DamageCheckMatch.h"
#include "MetaCheats/CheatOptionsDialogViewModel.h"
#include "MetaCheats/MetaCheats.h"
#include "Records/Abilities.h"
#include "Records/Armory.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Equipment.h"
#include "Records/GameConfig.h"
#include "Records/Heroes.h"
#include "Records/Talents.h"
#include "Records/Weapons.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/Protocol/CompressedData.h"
#include "Scene/Application.h"
#include "Screens/Runs/IOfflineGameplayStarter.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::Features::DPSChecking::Presentation {

DESCRIBE(DPSCheckingConfigWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(heroSettings, targetSettings, equipmentSlots, abilityLevels,
        overrideAttackTotal, typedAttackTotal, attackTotal, healthTotal, totalPower)
        PROPERTIES(preset, presets, presetError, savePreset, loadPreset, deletePreset, loadLevel))

using Window = DPSCheckingConfigWindowViewModel;

namespace {

constexpr const char* PresetsDirectory = "dpschecking";
// Both limits lie below 2^24 = 16777216, so a float can hold every whole number up to them.
constexpr float MaxLevel = 1000, MaxPower = 1e7f;

const MetaScopeEntry damageCheckRegistration([](Jub::DI::IScopeConfiguration& scope) {
    // The configuration is shared through the scope and not owned by one window, so the choices
    // are still there when the window is opened again. It starts empty, and the window's
    // constructor fills it.
    scope.Share<DPSCheckingConfig>([](Jub::DI::IScope&) { return std::make_shared<DPSCheckingConfig>(); });
    BindWindow<ShowDPSCheckingConfigWindow, Window>(scope);
});

const Fyr::Meta::MetaCheatsFolder damageCheckCheats(
    "Tools", [](Jub::DI::IScope& meta, const String& path, Cheats::CheatItems& items) {
        // The command keeps a reference to the meta scope, so the items must not outlive it.
        Cheats::CheatBuilder::Configure("damage-check", path).AddTo(items, [&meta] {
            Fyr::Meta::RunCheat(meta, (*meta.Resolve<ShowDPSCheckingConfigWindow>())({}));
        });
    });

template<class T> String IdOrNone(Ref<T> record) { return record ? record->id.id : "None"; }

// Puts an empty record at index 0, which lets the user clear a setting. IdOrNone shows it as
// "None".
template<class T> List<Ref<T>> WithNone(List<Ref<T>> records) {
    records.Insert(0, {});
    return records;
}

template<class T> List<Ref<T>> FindRecords(const IReference& reference, auto isListed) {
    List<Ref<T>> records;
    for (const Ref<T> record : reference.GetAll<T>())
        if (isListed(*record)) records.Add(record);
    return records;
}

template<class T> List<Ref<T>> SortTalents(List<Ref<T>> talents) {
    // Talents with equal order keep their order in the reference. The empty entry is added only
    // after sorting, because the sort reads a field of each record.
    std::ranges::stable_sort(talents, {}, [](Ref<T> talent) { return talent->sortingOrder; });
    return WithNone(std::move(talents));
}

} // namespace

// Both `field` and `options` are called anew at each use, so nothing is cached when the hero or
// the configuration's contents change.
template<class Field, class Options>
std::shared_ptr<ChoiceSettingViewModel> Window::MakeChoice(String caption, Field field, Options options) {
    const auto getIds = [options] {
        List<String> ids;
        for (const auto record : options()) ids.Add(IdOrNone(record));
        return ids;
    };
    // The index counts in a fresh list, so `options` must return the same order as when the ids
    // were shown. Assign is chosen by the record's type: a hero takes the overload that also
    // resets his level, evolution and talent.
    const auto select = [this, field, options](int32_t index) { Assign(field(), options()[index]); };
    return std::make_shared<ChoiceSettingViewModel>(std::move(caption),
        ChoiceSettingViewModel::Source{getIds, [field] { return IdOrNone(field()); }, select}, MakeOptionsDialog());
}

// `field` serves as the reader and, through the reference it returns, as the writer. The cast
// drops the fraction for whole-number settings: 2.7 becomes 2 for a level but stays 2.7 for a
// factor.
template<class Field>
std::shared_ptr<NumberSettingViewModel> Window::MakeNumber(String caption, float maximum, Field field) {
    return std::make_shared<NumberSettingViewModel>(std::move(caption), maximum, field,
        [field](float value) { field() = static_cast<std::remove_reference_t<decltype(field())>>(value); });
}

// A callback that returns a reference to a member of the configuration.
#define SETTING(member) [=, config = _config]() -> auto& { return config->member; }

Window::DPSCheckingConfigWindowViewModel(
    std::shared_ptr<DPSCheckingConfig> config, std::shared_ptr<PlayRules> rules, OwnScope scope)
    : _config(std::move(config)), _playRules(std::move(rules)), _reference(*_playRules->reference), _scope(scope),
      _presetManagement(PresetsDirectory, ServerProtocol::MakeProtocolJson(_playRules->reference)) {
    // A missing hero marks a configuration that was never filled. The defaults must be set before
    // the level and evolution lists are asked for, since those read through the hero.
    if (!_config->hero) SetupDefaultConfig();
    AddHeroSettings();
    AddSlots();
    AddTargetSettings();
    AddPresetCommands();
    typedAttackTotal = MakeNumber("Attack", MaxPower, SETTING(attackTotal));
    loadLevel = std::make_shared<Mvvm::Command>([this] { LoadDPSCheckingLevel(); });
    // Preset files can change while another application has the focus, so the names are read again
    // on return. The subscription is the last member and is therefore destroyed before the preset
    // management that the callback uses.
    _focusChanges = Application::Get().focused.Subscribe([this](bool hasFocus) {
        if (hasFocus) _presetManagement.RefreshPresetNames();
    });
}

Cheats::Mvvm::ShowCheatOptions Window::MakeOptionsDialog() const {
    // Binds the root view model as the first argument; whoever opens the dialog supplies the rest.
    return std::bind_front(
        &Ibo::UI::Meta::CheatOptionsDialogViewModel::Show, _scope->Resolve<Ibo::UI::Root::IRootViewModel>());
}

// Sets what Validate requires. The two loops bring the lists to six and ten entries, all empty,
// and the shield and the talents stay unset.
void Window::SetupDefaultConfig() {
    DPSCheckingConfig& config = *_config;
    config.weapon = _playRules->configRef.weaponsConfigRef->initialEquippedWeaponSkinRef->weaponVariants[0];
    config.bot = _reference.GetAll<BotAssemblyRef>()[0];
    config.elementalDamageTag = _reference.GetAll<ElementalDamageTagRef>()[0];
    while (config.equipmentItems.Count() < config.EquipmentSlotCount) config.equipmentItems.Add({});
    while (config.abilityLevels.Count() < config.AbilitySlotCount) config.abilityLevels.Add({});
    // Goes through Assign while the hero is still empty, so the level and the evolution are set as
    // well.
    Assign(config.hero, _reference.GetAll<HeroRef>()[0]);
}

void Window::Assign(Ref<HeroRef>& setting, Ref<HeroRef> hero) {
    // Choosing the same hero again keeps his level, evolution and talent.
    if (hero == setting) return;
    // The old values belong to the previous hero and would not be among the new one's options.
    // Each hero needs at least one level and one evolution here.
    _config->heroLevel = hero->levelsRefs[0];
    _config->heroEvolution = hero->evolutionRefs[0];
    _config->heroTalent = {};
    setting = hero;
}

void Window::AddHeroSettings() {
    // Reads the hero at the time of the call, so the list changes with him.
    const auto heroTalents = [this] {
        return SortTalents(FindRecords<HeroTalentRef>(
            _reference, [this](const HeroTalentRef& talent) { return talent.heroRef == _config->hero; }));
    };
    const auto weapons = [this] {
        // Leaves out weapons without a skin.
        return FindRecords<WeaponRef>(_reference, [](const WeaponRef& weapon) { return bool(weapon.weaponSkinRef); });
    };
    // Only the two talent lists offer "None", through SortTalents; the other choices here are
    // required by Validate.
    heroSettings = {MakeChoice("Hero", SETTING(hero), [this] { return _reference.GetAll<HeroRef>().Clone(); }),
        MakeChoice("Level", SETTING(heroLevel), [this] { return _config->hero->levelsRefs.Clone(); }),
        MakeChoice("Evolution", SETTING(heroEvolution), [this] { return _config->hero->evolutionRefs.Clone(); }),
        MakeChoice("Hero talent", SETTING(heroTalent), heroTalents),
        MakeChoice("Player talent", SETTING(playerTalent),
            [this] { return SortTalents(_reference.GetAll<PlayerTalentRef>().Clone()); }),
        MakeChoice("Weapon", SETTING(weapon), weapons),
        MakeChoice("Element", SETTING(elementalDamageTag),
            [this] { return _reference.GetAll<ElementalDamageTagRef>().Clone(); }),
        MakeNumber("Ability choices", 100, SETTING(giveAbilitiesAtStartNumber))};
}

void Window::AddSlots() {
    const EquipmentConfigRef& slots = *_playRules->configRef.equipmentConfig;
    for (const Ref<EquipmentSlotRef> slot :
        {slots.slot1, slots.slot2, slots.slot3, slots.slot4, slots.slot5, slots.slot6}) {
        // The count before the addition is the index of this slot: 0 for slot1 and 5 for slot6.
        // The callbacks copy it, so each keeps its own number, which is also the position in the
        // configuration's equipmentItems.
        const int32_t i = equipmentSlots.Count();
        // `slot` is copied as well, because the callback runs long after the loop has moved on.
        const auto items = [this, slot] {
            return WithNone(FindRecords<EquipmentItemRef>(
                _reference, [&](const EquipmentItemRef& item) { return item.category == slot->matchedCategory; }));
        };
        equipmentSlots.Add(std::make_shared<EquipmentSlotSettingViewModel>(
            MakeChoice(slot->id.id, SETTING(equipmentItems[i].item), items),
            MakeNumber("Tier", MaxLevel, SETTING(equipmentItems[i].fusionLevel)),
            MakeNumber("Level", MaxLevel, SETTING(equipmentItems[i].upgradeLevel))));
    }
    // Unlike equipment, each ability slot offers the full list of ability levels.
    for (int32_t i = 0; i < DPSCheckingConfig::AbilitySlotCount; i++)
        abilityLevels.Add(MakeChoice("Ability", SETTING(abilityLevels[i]),
            [this] { return WithNone(_reference.GetAll<AbilityLevelRef>().Clone()); }));
}

void Window::AddTargetSettings() {
    // Of the target's records only the shield may be "None"; a bot is required.
    targetSettings = {MakeChoice("Bot", SETTING(bot), [this] { return _reference.GetAll<BotAssemblyRef>().Clone(); }),
        MakeChoice("Shield", SETTING(elementalShield),
            [this] { return WithNone(_reference.GetAll<ElementalShieldRef>().Clone()); }),
        MakeNumber("Region power", MaxPower, SETTING(regionPower)),
        MakeNumber("Health factor", MaxLevel, SETTING(gameplayCoeffs.enemiesHealthMultiplier)),
        MakeNumber("Attack factor", MaxLevel, SETTING(gameplayCoeffs.enemiesAttackMultiplier))};
}

#undef SETTING

void Window::AddPresetCommands() {
    const auto getNames = [this] {
        List<String> names;
        for (const String& name : _presetManagement.presetNames()) names.Add(name);
        return names;
    };
    // The selected name can outlive its preset, for instance after a deletion, so it is compared
    // with the current names. This also decides whether loading and deleting are possible.
    const auto isSelected = [this] { return _presetManagement.presetNames().Contains(selectedPreset); };
    if (const List<String> names = getNames(); !names.IsEmpty()) selectedPreset = names[0];
    presets = std::make_shared<ChoiceSettingViewModel>("Preset",
        ChoiceSettingViewModel::Source{getNames, [=, this] { return isSelected() ? selectedPreset : "None"; },
            [=, this](int32_t index) { selectedPreset = getNames()[index]; }},
        MakeOptionsDialog());

    const auto save = [this] {
        _presetManagement.SaveConfigAsPreset(preset, *_config);
        // Selects the name just used for saving, so that loading and deleting refer to it.
        selectedPreset = preset;
    };
    savePreset = std::make_shared<Mvvm::Command>(
        save, [this] { return !preset.IsNullOrEmpty() && DPSConfigPresetManagement::PresetNameIsValid(preset); });
    loadPreset = std::make_shared<Mvvm::Command>([this] { LoadPreset(); }, isSelected);
    deletePreset =
        std::make_shared<Mvvm::Command>([this] { _presetManagement.DeletePreset(selectedPreset); }, isSelected);
}

// Writes into the existing object and does not replace the pointer: the settings hold that same
// pointer and would go on editing the old configuration.
void Window::LoadPreset() {
    std::optional<DPSCheckingConfig> loaded = _presetManagement.LoadConfigFromPreset(selectedPreset);
    // If nothing could be loaded, the current configuration and the name to save under stay as
    // they were.
    if (!loaded) return;
    *_config = std::move(*loaded);
    // The next save then goes to the preset that was loaded.
    preset = selectedPreset;
}

// Recomputed at each call, so the totals follow every edit; totalPower runs it twice, once for
// attack and once for health.
OutfitSummary Window::GetSummary() const { return CreateEquipmentData(*_config, *_playRules).outfitSummary; }

void Window::LoadDPSCheckingLevel() const {
    // The options are made from the configuration as it stands when the command runs.
    auto options = std::make_shared<::Gameplay::GameplayOptions>(
        CreateOptions(*_config, *_playRules, *_scope->Resolve<Gameplay::BlendShapes::Runtime::BlendShapesProvider>()));
    // Stands in for the payment with a task that finishes at once. The lambda captures nothing, so
    // its coroutine does not depend on how long the lambda lives.
    const auto payNothing = []() -> Async<> { co_return; };
    Fyr::Meta::RunCheat(*_scope,
        _scope->Resolve<Kvd::Meta::IOfflineGameplayStarter>()->Start(std::move(options), nullptr, payNothing(), {}));
}

} // namespace Kvd::Features::DPSChecking::Presentation

/*
 * Makes settings observable and ties the lasting ones to the preferences. A StoredProperty reads
 * its key once at construction and then writes back through a subscription, so setting the
 * property is enough to store it. Volumes and frame rate form one object and quality another; a
 * third adds the settings that belong to playing and forwards the rest to those two, so a change
 * made through either is seen by both. Presets are applied elsewhere: the quality object learns
 * their count and current name through functions, and is told the selected preset by its owner.
 */
#pragma once
#include "Files/Preferences.h"
#include "Records/GameConfig.h"
#include "Settings/ICorePersistentSettings.h"

namespace Common::QualitySettings {
struct QelQualityPreset;
}

namespace Kvd::Ibo::UI::Root {

// How good the game looks, by one of several presets. A device has one by default.
class IQualityPersistentSettings {
public:
    using Preset = std::shared_ptr<const Common::QualitySettings::QelQualityPreset>;

    virtual ~IQualityPersistentSettings() = default;

    // The value can be set through the const reference; the wiring in QualityRegistration.cpp
    // listens to it and applies a preset.
    virtual const ReactiveProperty<bool>& isDefaultQuality() const = 0;
    virtual int32_t qualityPresetsCount() const = 0;
    // What the player has chosen; it lasts between runs.
    virtual const ReactiveProperty<int32_t>& selectedQualityPresetIndex() const = 0;
    // The one in force; none before there are any.
    virtual const ReadOnlyReactiveProperty<Preset>& selectedQualityPreset() const = 0;
    virtual String currentQualityPresetNameRaw() const = 0;
    // Called when the device is offered other presets.
    virtual void UpdateQualitySettings() = 0;
};

// All settings, with those that belong to playing.
class IPersistentSettings : public ICorePersistentSettings, public IQualityPersistentSettings {
public:
    // How fast the view turns, from 0 to 100.
    virtual const ReactiveProperty<int32_t>& sensitivity() const = 0;
    virtual const ReactiveProperty<bool>& aimAssistance() const = 0;
    virtual const ReactiveProperty<bool>& isFirstGamePlay() const = 0;
    // The last milestone of the time spent playing that was told to the analysts; -1 is none.
    virtual const ReactiveProperty<int32_t>& lastSavedPlaytimeMilestoneIndex() const = 0;
    virtual const ReactiveProperty<bool>& skipRepeatingCutscenes() const = 0;
};

// A value that is stored under its key whenever it changes, at first also if it is the fallback.
template<class T> class StoredProperty : public ReactiveProperty<T> {
public:
    // Reads first, then subscribes. Subscribing calls the handler at once, so a missing
    // "sound_volume" is read as 1 and straight away written as 1. The handler shares ownership of
    // the preferences but keeps just a pointer to the key, which therefore has to outlive the
    // property, as a string literal does.
    StoredProperty(const std::shared_ptr<Preferences>& preferences, const char* key, T fallback)
        : ReactiveProperty<T>(Read(*preferences, key, fallback)),
          _storing(this->Subscribe([preferences, key](T value) { Write(*preferences, key, value); })) {}

private:
    // A bool is kept as an int: true is written as 1, and a stored 0 or negative number reads as
    // false.
    static T Read(const Preferences& preferences, const char* key, T fallback) {
        if constexpr (std::same_as<T, float>)
            return preferences.GetFloat(key, fallback);
        else if constexpr (std::same_as<T, bool>)
            return preferences.GetInt(key, fallback) > 0;
        else
            return preferences.GetInt(key, fallback);
    }
    static void Write(Preferences& preferences, const char* key, T value) {
        if constexpr (std::same_as<T, float>)
            preferences.SetFloat(key, value);
        else
            preferences.SetInt(key, value);
    }

    Disposable _storing;
};

class CorePersistentSettings final : public ICorePersistentSettings {
public:
    // The fallbacks, full volumes and 60 frames a second, matter on the first construction; after
    // that the stored values are found.
    explicit CorePersistentSettings(const std::shared_ptr<Preferences>& preferences)
        : _sound(preferences, "sound_volume", 1), _music(preferences, "music_volume", 1),
          _voiceover(preferences, "voiceover_volume", 1), _fps(preferences, "fps", 60) {}

    const ReactiveProperty<float>& sound() const override { return _sound; }
    const ReactiveProperty<float>& music() const override { return _music; }
    const ReactiveProperty<float>& voiceover() const override { return _voiceover; }
    const ReactiveProperty<int32_t>& fps() const override { return _fps; }

private:
    StoredProperty<float> _sound, _music, _voiceover;
    StoredProperty<int32_t> _fps;
};

class QualityPersistentSettings final : public IQualityPersistentSettings {
public:
    // The count is asked for already here, so the function must be able to answer by now. An index
    // stored when the device had more presets is thereby lowered before anyone can subscribe to
    // it.
    QualityPersistentSettings(const std::shared_ptr<Preferences>& preferences, std::function<int32_t()> presetsCount,
        std::function<String()> currentPresetName)
        : _presetsCount(std::move(presetsCount)), _currentPresetName(std::move(currentPresetName)),
          _selectedIndex(preferences, "QualityPresetSelectedIndex", 0) {
        UpdateQualitySettings();
    }

    const ReactiveProperty<bool>& isDefaultQuality() const override { return _isDefaultQuality; }
    int32_t qualityPresetsCount() const override { return _presetsCount(); }
    const ReactiveProperty<int32_t>& selectedQualityPresetIndex() const override { return _selectedIndex; }
    const ReadOnlyReactiveProperty<Preset>& selectedQualityPreset() const override { return _selectedPreset; }
    String currentQualityPresetNameRaw() const override { return _currentPresetName(); }
    // Takes over the offered presets. While there are none, the player's choice stays.
    void UpdateQualitySettings() override {
        // A stored 5 becomes 2 when 3 presets are offered. With a count of 0 the bound would be
        // -1, hence the check.
        if (const int32_t count = qualityPresetsCount(); count > 0)
            _selectedIndex.value(std::min(_selectedIndex.value(), count - 1));
    }

    // Belongs to this class and not to the interface: the owner that applies presets reports the
    // selected one here, and others see it through a read-only property.
    void SetSelectedQualityPreset(Preset preset) { _selectedPreset.value(std::move(preset)); }

private:
    std::function<int32_t()> _presetsCount;
    std::function<String()> _currentPresetName;
    StoredProperty<int32_t> _selectedIndex;
    // Has no key of its own: the wiring works it out at the start, from whether the name of an
    // offered preset is stored.
    ReactiveProperty<bool> _isDefaultQuality;
    // Null until the owner sets it.
    ReactiveProperty<Preset> _selectedPreset;
};

class PersistentSettings final : public IPersistentSettings {
public:
    // Reads config during construction, so it must refer to a loaded one. Its aim assistance value
    // counts just while nothing is stored; since the property stores it at once, a later change in
    // config does not alter the setting on this device.
    PersistentSettings(const std::shared_ptr<Preferences>& preferences, std::shared_ptr<ICorePersistentSettings> core,
        std::shared_ptr<IQualityPersistentSettings> quality, Ref<GameConfigRef> config)
        : _core(std::move(core)), _quality(std::move(quality)), _sensitivity(preferences, "sensitivity", 50),
          _aimAssistance(preferences, "aimAssistance", config->isAimAssistanceEnabledByDefault),
          _isFirstGamePlay(preferences, "is_first_gameplay", true),
          _lastSavedPlaytimeMilestoneIndex(preferences, "last_saved_playtime_milestone", -1),
          _skipRepeatingCutscenes(preferences, "skipRepeatingCutscenes", true) {}

    // Returns the part's own property, so subscribing here is the same as subscribing at the part.
    const ReactiveProperty<float>& sound() const override { return _core->sound(); }
    const ReactiveProperty<float>& music() const override { return _core->music(); }
    const ReactiveProperty<float>& voiceover() const override { return _core->voiceover(); }
    const ReactiveProperty<int32_t>& fps() const override { return _core->fps(); }

    const ReactiveProperty<bool>& isDefaultQuality() const override { return _quality->isDefaultQuality(); }
    int32_t qualityPresetsCount() const override { return _quality->qualityPresetsCount(); }
    const ReactiveProperty<int32_t>& selectedQualityPresetIndex() const override {
        return _quality->selectedQualityPresetIndex();
    }
    const ReadOnlyReactiveProperty<Preset>& selectedQualityPreset() const override {
        return _quality->selectedQualityPreset();
    }
    String currentQualityPresetNameRaw() const override { return _quality->currentQualityPresetNameRaw(); }
    void UpdateQualitySettings() override { _quality->UpdateQualitySettings(); }

    const ReactiveProperty<int32_t>& sensitivity() const override { return _sensitivity; }
    const ReactiveProperty<bool>& aimAssistance() const override { return _aimAssistance; }
    const ReactiveProperty<bool>& isFirstGamePlay() const override { return _isFirstGamePlay; }
    const ReactiveProperty<int32_t>& lastSavedPlaytimeMilestoneIndex() const override {
        return _lastSavedPlaytimeMilestoneIndex;
    }
    const ReactiveProperty<bool>& skipRepeatingCutscenes() const override { return _skipRepeatingCutscenes; }

private:
    // Shared ownership keeps alive the objects that the forwarded references point into.
    std::shared_ptr<ICorePersistentSettings> _core;
    std::shared_ptr<IQualityPersistentSettings> _quality;
    StoredProperty<int32_t> _sensitivity;
    StoredProperty<bool> _aimAssistance, _isFirstGamePlay;
    StoredProperty<int32_t> _lastSavedPlaytimeMilestoneIndex;
    StoredProperty<bool> _skipRepeatingCutscenes;
};

} // namespace Kvd::Ibo::UI::Root

/*
 * Gives each player separate keys within the shared preferences, with typed access and grouped
 * saving, and builds a few lasting flags on that. Bool, int and long values pass through GetString
 * and SetString as text, while floats use the store's own float calls, so a key should be read as
 * the kind that was written. StartEditing and StopEditing must come in pairs, or later writes stay
 * unsaved.
 */
#pragma once
#include "Files/Preferences.h"
#include "Reference/TextIds.h"
#include "Rules/ILocalClientPrefs.h"
#include "Streams/ReactiveProperty.h"
#include "Text/Parse.h"
#include "Text/ToText.h"

namespace Kvd::Ibo {

// One player's view of the preferences: keys end in his id. A getter stores its default when the key is not set. Each
// write is saved at once, except between StartEditing and StopEditing.
class LocalClientPrefs final : public ILocalClientPrefs {
public:
    LocalClientPrefs(std::shared_ptr<Preferences> store, String playerId)
        : _store(std::move(store)), _playerId(std::move(playerId)) {}

    void StartEditing() override { _editingLocks++; }
    void StopEditing() override;

    String GetString(const String& key, const String& defaultValue = {}) const override;
    void SetString(const String& key, const String& value) override;
    bool GetBool(const String& key, bool defaultValue = false) const override;
    void SetBool(const String& key, bool value) override { SetString(key, value ? "true" : "false"); }
    int64_t GetLong(const String& key, int64_t defaultValue = 0) const override {
        return Parse<int64_t>(GetString(key, ToText(defaultValue)));
    }
    void SetLong(const String& key, int64_t value) override { SetString(key, ToText(value)); }
    int32_t GetInt(const String& key, int32_t defaultValue = 0) const override {
        return Parse<int32_t>(GetString(key, ToText(defaultValue)));
    }
    // Goes through SetLong, since an int has the same text as a long of that value; GetLong can
    // read it too.
    void SetInt(const String& key, int32_t value) override { SetLong(key, value); }
    float GetFloat(const String& key, float defaultValue = 0) const override;
    void SetFloat(const String& key, float value) override;

    void DeleteKey(const String& key) override { _store->Delete(StoredKey(key)); }
    bool HasKey(const String& key) const override { return _store->HasKey(StoredKey(key)); }
    // Does nothing while an edit is open; the last StopEditing saves then.
    void Save() override { SaveUnlessEditing(); }

private:
    // With the player id "42", the key "IsFirstLaunch" becomes "IsFirstLaunch_42".
    String StoredKey(const String& key) const { return key + "_" + _playerId; }
    void SaveUnlessEditing() const;

    std::shared_ptr<Preferences> _store;
    String _playerId;
    int32_t _editingLocks = 0;
};

// Flags that one player has on this device.
class LocalClientPersistentSettings final {
public:
    explicit LocalClientPersistentSettings(std::shared_ptr<ILocalClientPrefs> prefs);

    // Const fixes the property, not its value; the subscription in _storing writes changes to the
    // preferences.
    const ReactiveProperty<bool> DebugDisplayEnabled;

    // The first read stores true, and it stays true until the setter is called with false.
    bool IsFirstLaunch() const { return _prefs->GetBool("IsFirstLaunch", true); }
    void IsFirstLaunch(bool value) { _prefs->SetBool("IsFirstLaunch", value); }
    bool IsGameplayTutorialPassed() const { return _prefs->GetBool("IsGameplayTutorialPassed"); }
    void IsGameplayTutorialPassed(bool value) { _prefs->SetBool("IsGameplayTutorialPassed", value); }
    // The id is empty while the player has not answered.
    EntityRefId SkipTutorialDialogResult() const {
        return EntityRefId(_prefs->GetString("SkipTutorialDialogResult", ""));
    }
    void SkipTutorialDialogResult(const EntityRefId& value);

private:
    std::shared_ptr<ILocalClientPrefs> _prefs;
    // Must stay below _prefs: its handler uses that field, already on subscribing, and has to end
    // before the field is destroyed.
    Disposable _storing;
};

} // namespace Kvd::Ibo

/*
 * Keeps one player's values in the shared preferences and saves after a write unless an edit is
 * open. Reading is not passive: a getter for a missing key writes the default and may save. The
 * settings class on top loads its debug flag at construction and then stores changes of it by
 * subscription.
 */
#include "Settings/LocalClientPrefs.h"

namespace Kvd::Ibo {

void LocalClientPrefs::StopEditing() {
    if (_editingLocks == 0) throw InvalidOperationException("Number of StartEditing/StopEditing calls is out of sync");
    _editingLocks--;
    // After two starts, the first stop leaves 1 and saves nothing; the second leaves 0 and saves.
    SaveUnlessEditing();
}

void LocalClientPrefs::SaveUnlessEditing() const {
    if (_editingLocks == 0) _store->Save();
}

String LocalClientPrefs::GetString(const String& key, const String& defaultValue) const {
    if (!HasKey(key)) {
        _store->SetText(StoredKey(key), defaultValue);
        SaveUnlessEditing();
    }
    return _store->GetText(StoredKey(key), defaultValue);
}

void LocalClientPrefs::SetString(const String& key, const String& value) {
    _store->SetText(StoredKey(key), value);
    SaveUnlessEditing();
}

bool LocalClientPrefs::GetBool(const String& key, bool defaultValue) const {
    const String text = GetString(key, defaultValue ? "true" : "false");
    // Empty text may have been stored as such, so it gives the default; any other text but "true"
    // is false.
    return text.IsNullOrEmpty() ? defaultValue : text == "true";
}

float LocalClientPrefs::GetFloat(const String& key, float defaultValue) const {
    if (!HasKey(key)) {
        _store->SetFloat(StoredKey(key), defaultValue);
        SaveUnlessEditing();
    }
    return _store->GetFloat(StoredKey(key), defaultValue);
}

void LocalClientPrefs::SetFloat(const String& key, float value) {
    _store->SetFloat(StoredKey(key), value);
    SaveUnlessEditing();
}

// DebugDisplayEnabled reads prefs before _prefs takes it by move; this rests on the order in which
// the fields are declared.
LocalClientPersistentSettings::LocalClientPersistentSettings(std::shared_ptr<ILocalClientPrefs> prefs)
    : DebugDisplayEnabled(TryParse<bool>(prefs->GetString("DebugDisplayEnabled", "true")).value_or(true)),
      _prefs(std::move(prefs)), _storing(DebugDisplayEnabled.Subscribe(
                                    [this](bool isOn) { _prefs->SetString("DebugDisplayEnabled", ToText(isOn)); })) {}

void LocalClientPersistentSettings::SkipTutorialDialogResult(const EntityRefId& value) {
    if (value.IsEmpty())
        _prefs->DeleteKey("SkipTutorialDialogResult");
    else
        _prefs->SetString("SkipTutorialDialogResult", value.id);
}

} // namespace Kvd::Ibo

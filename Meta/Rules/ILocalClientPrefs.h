#pragma once
#include "Types/String.h"

namespace Kvd::Settings {

// One player's preferences on this device. A getter returns its default for a key that is not set.
class ILocalClientPrefs {
public:
    virtual ~ILocalClientPrefs() = default;

    // Writes between these two are saved together. Calls may nest.
    virtual void StartEditing() = 0;
    virtual void StopEditing() = 0;

    virtual String GetString(const String& key, const String& defaultValue = {}) const = 0;
    virtual void SetString(const String& key, const String& value) = 0;
    virtual bool GetBool(const String& key, bool defaultValue = false) const = 0;
    virtual void SetBool(const String& key, bool value) = 0;
    virtual int64_t GetLong(const String& key, int64_t defaultValue = 0) const = 0;
    virtual void SetLong(const String& key, int64_t value) = 0;
    virtual int32_t GetInt(const String& key, int32_t defaultValue = 0) const = 0;
    virtual void SetInt(const String& key, int32_t value) = 0;
    virtual float GetFloat(const String& key, float defaultValue = 0) const = 0;
    virtual void SetFloat(const String& key, float value) = 0;

    virtual void DeleteKey(const String& key) = 0;
    virtual bool HasKey(const String& key) const = 0;
    virtual void Save() = 0;
};

} // namespace Kvd::Settings

using Kvd::Settings::ILocalClientPrefs;

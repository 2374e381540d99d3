#pragma once
#include "Types/Bytes.h"
#include "Types/Map.h"
#include "Types/Set.h"

namespace Engine {

// Small values that last between runs: whole numbers, floats and texts by key, in one file. A key has one kind; read as
// another it gives the fallback. Changes last once Save() has returned. Several programs can use the same file: each
// writes only what it has changed.
class Preferences {
public:
    explicit Preferences(String path);

    // Returns why the file, or a part of it, couldn't be read at the start, or an absent string. The first Save() keeps
    // a damaged file under another name.
    const String& Damage() const { return _damage; }

    int32_t GetInt(std::string_view key, int32_t fallback = 0) const { return Get(key, fallback); }
    float GetFloat(std::string_view key, float fallback = 0) const { return Get(key, fallback); }
    String GetText(std::string_view key, const String& fallback = "") const { return Get(key, fallback); }

    void SetInt(std::string_view key, int32_t value) { Change(key, value); }
    void SetFloat(std::string_view key, float value) { Change(key, value); }
    void SetText(std::string_view key, const String& value) { Change(key, value.IsNull() ? "" : value); }

    bool HasKey(std::string_view key) const { return _values.Contains(key); }
    void Delete(std::string_view key);
    void DeleteAll();

    void Save();

private:
    using Value = std::variant<int32_t, float, String>;
    using Values = Map<String, Value>;

    // Leaves the values absent when there is no file. Throws for a damaged one, after it has read what can be read.
    void Read(Values& values) const;
    static void ReadLine(std::string_view line, Values& values);
    Values ReadOrKeepAside() const;
    static Bytes Format(const Values& values);

    template<class T> T Get(std::string_view key, const T& fallback) const {
        const Value* value = _values.Find(key);
        const T* found = value ? std::get_if<T>(value) : nullptr;
        return found ? *found : fallback;
    }
    void Change(std::string_view key, Value value);

    String _path, _damage;
    Values _values;
    Set<String> _changed; // since the last Save
    bool _isCleared = false;
};

} // namespace Engine

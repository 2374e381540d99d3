#pragma once
#include "Json/Node.h"
#include "Reference/EntityRef.h"
#include "Text/ToText.h"
#include "Types/Ref.h"

// The JSON texts inside analytics events. Records are written as their ids, and absent values as null.
namespace Kvd::Analytics {

// Returns an absent text for no record.
template<class T> String IdOf(Ref<T> record) { return record ? record->id.id : String(nullptr); }

// A JSON object whose members keep their order. A later member replaces an earlier one of the same name.
class JsonObject {
public:
    template<class T> JsonObject& Set(const String& name, const T& value) {
        _members.Set(name, Encode(value));
        return *this;
    }
    // Leaves out an absent value.
    template<class T> JsonObject& SetIfPresent(const String& name, const T& value) {
        return value == nullptr ? *this : Set(name, value);
    }
    void Remove(const String& name) { _members.Remove(name); }
    String Text() const {
        return Join('{', _members, '}', [](const auto& member) { return Encode(member.key) + ":" + member.value; });
    }

    static String Encode(const JsonObject& object) { return object.Text(); }
    static String Encode(const String& text) { return JSON::Node(text).ToJson(); }
    static String Encode(const char* text) { return Encode(String(text)); }
    static String Encode(std::integral auto number) { return JSON::Node(number).ToJson(); }
    static String Encode(float number) { return std::isfinite(number) ? ToText(number) : "null"; }
    template<class T> static String Encode(Ref<T> record) { return Encode(IdOf(record)); }
    template<class T> static String Encode(const List<T>& items) {
        return items == nullptr ? "null" : Join('[', items, ']', [](const T& item) { return Encode(item); });
    }
    template<class K, class V> static String Encode(const Map<K, V>& map) {
        if (map == nullptr) return "null";
        return Join('{', map, '}', [](const auto& entry) { return Encode(entry.key) + ":" + Encode(entry.value); });
    }

private:
    static String Join(char open, const auto& items, char close, const auto& encode) {
        std::string text(1, open);
        for (const auto& item : items) (text += text.size() > 1 ? "," : "") += String(encode(item)).View();
        return text + close;
    }

    Map<String, String> _members; // the values are encoded
};

// Returns the text of an object with one member.
template<class T> String JsonOf(const String& name, const T& value) { return JsonObject().Set(name, value).Text(); }

} // namespace Kvd::Analytics

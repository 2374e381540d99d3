#include "Files/Preferences.h"

#include "Files/AtomicFile.h"
#include "Files/Files.h"

#include <charconv>

namespace Engine {

namespace {

// One value a line: kind, key and value with tabs between them. The last line shows that none is missing.
constexpr std::string_view LastLine = "end\n";

[[noreturn]] void Refuse() { throw InvalidDataException("A line of the preferences is damaged."); }

// What can't stand in a line as it is, and the letters that stand for it after a backslash.
constexpr std::string_view Special = "\\\t\n", Letters = "\\tn";

void AppendEscaped(Bytes& text, std::string_view value) {
    for (const char unit : value) {
        const size_t index = Special.find(unit);
        if (index != std::string_view::npos) text += '\\';
        text += index == std::string_view::npos ? unit : Letters[index];
    }
}

String Unescape(std::string_view text) {
    Bytes value;
    for (size_t i = 0; i < text.size(); i++) {
        char unit = text[i];
        if (unit == '\\') {
            const size_t index = ++i < text.size() ? Letters.find(text[i]) : std::string_view::npos;
            if (index == std::string_view::npos) Refuse();
            unit = Special[index];
        }
        value += unit;
    }
    return value;
}

std::string_view TakeUntil(std::string_view& text, char end) {
    const size_t size = text.find(end);
    if (size == std::string_view::npos) Refuse();
    const std::string_view part = text.substr(0, size);
    text.remove_prefix(size + 1);
    return part;
}

template<class Number> Number ReadNumber(std::string_view text) {
    Number number;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) Refuse();
    return number;
}

template<class Number> void AppendNumber(Bytes& text, Number number) {
    std::array<char, 32> digits;
    text.append(digits.data(), std::to_chars(digits.data(), digits.data() + digits.size(), number).ptr);
}

} // namespace

Preferences::Preferences(String path) : _path(std::move(path)) {
    try {
        Read(_values);
    } catch (const Exception& error) {
        _damage = error.Message();
    }
}

void Preferences::Change(std::string_view key, Value value) {
    if (const Value* known = _values.Find(key); known && *known == value) return; // saving waits for the disk
    _values.Set(key, std::move(value));
    _changed.Add(key);
}

void Preferences::Delete(std::string_view key) {
    _values.Remove(key);
    _changed.Add(key);
}

void Preferences::DeleteAll() {
    _values.Clear();
    _isCleared = true;
}

void Preferences::Save() {
    if (_changed.IsEmpty() && !_isCleared) return;
    // Also keeps other programs out, until their changes and ours are joined.
    AtomicFile file(_path);
    Values values = ReadOrKeepAside();
    if (_isCleared)
        values = Values();
    else if (values == nullptr)
        values = _values.Clone();
    for (const String& key : _changed)
        if (const Value* value = _values.Find(key))
            values.Set(key, *value);
        else
            values.Remove(key);
    file.Write(Format(values));
    file.Commit();
    _values = std::move(values);
    _changed.Clear();
    _isCleared = false;
}

Preferences::Values Preferences::ReadOrKeepAside() const {
    try {
        Values values = nullptr;
        Read(values);
        return values;
    } catch (const Exception&) {
        Files::KeepAside(_path);
        return nullptr;
    }
}

void Preferences::Read(Values& values) const {
    if (!Files::Exists(_path)) return;
    const Bytes bytes = Files::Read(_path);
    std::string_view text = bytes;
    const bool hasEnd = text.ends_with(LastLine);
    if (hasEnd) text.remove_suffix(LastLine.size());
    const size_t end = text.rfind('\n') + 1; // of the last line that is not cut
    bool isWhole = hasEnd && end == text.size();
    text = text.substr(0, end);
    values = Values();
    while (!text.empty()) try {
            ReadLine(TakeUntil(text, '\n'), values);
        } catch (const InvalidDataException&) {
            isWhole = false;
        }
    if (!isWhole) throw InvalidDataException("The preferences are damaged.");
}

void Preferences::ReadLine(std::string_view line, Values& values) {
    const std::string_view kind = TakeUntil(line, '\t');
    String key = Unescape(TakeUntil(line, '\t'));
    if (kind == "int")
        values.Set(std::move(key), ReadNumber<int32_t>(line));
    else if (kind == "float")
        values.Set(std::move(key), ReadNumber<float>(line));
    else if (kind == "text")
        values.Set(std::move(key), Unescape(line));
    else
        Refuse();
}

Bytes Preferences::Format(const Values& values) {
    Bytes text;
    for (const auto& [key, value] : values) {
        text += std::array{"int\t", "float\t", "text\t"}[value.index()];
        AppendEscaped(text, key);
        text += '\t';
        if (const String* words = std::get_if<String>(&value))
            AppendEscaped(text, *words);
        else if (const float* number = std::get_if<float>(&value))
            AppendNumber(text, *number);
        else
            AppendNumber(text, std::get<int32_t>(value));
        text += '\n';
    }
    return text.append(LastLine);
}

} // namespace Engine

#include "Types/String.h"

#include "Types/Exception.h"
#include "Types/List.h"
#include "Types/Utf8.h"

#include <clocale>
#include <cwctype>

namespace Engine {

namespace {

// Letters as every machine maps them, whatever its own language.
locale_t Letters() {
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return letters;
}

String MapCase(std::string_view text, wint_t (*map)(wint_t, locale_t)) {
    std::string mapped;
    mapped.reserve(text.size());
    for (const char *at = text.data(), *end = at + text.size(); at != end;)
        Utf8::Append(mapped, map(Utf8::Next(at, end), Letters()));
    return mapped;
}

} // namespace

String String::Make(std::string_view text) {
    if (text.size() > INT32_MAX) throw OverflowException("A text of this size can't be held.");
    int32_t length = text.size();
    if (!Utf8::IsAscii(text)) {
        if (!Utf8::IsValid(text)) return Make(Utf8::Repair(text));
        length = Utf8::Length(text);
    }
    String made;
    made._text = new (::operator new(sizeof(Text) + text.size() + 1))
        Text{1, HashBytes(text), static_cast<uint32_t>(text.size()), length};
    text.copy(made._text->Bytes(), text.size());
    made._text->Bytes()[text.size()] = 0;
    return made;
}

String String::Concat(std::string_view a, std::string_view b) {
    std::string both;
    both.reserve(a.size() + b.size());
    return Make(both.append(a).append(b));
}

int String::Compare(const String& a, const String& b) {
    if (a.IsNull() || b.IsNull()) return b.IsNull() ? !a.IsNull() : -1;
    return Utf8::Compare(a, b);
}

String String::Substring(int32_t start, int32_t length) const {
    if (IsNull()) throw NullReferenceException();
    if (start < 0 || start > Length()) throw ArgumentOutOfRangeException("start");
    if (length < 0 || length > Length() - start) throw ArgumentOutOfRangeException("length");
    if (length == Length()) return *this;
    if (IsAscii()) return Make(View().substr(static_cast<size_t>(start), static_cast<size_t>(length)));
    // Half a pair of surrogates is no character: only UTF-16 can tell it apart.
    const std::u16string units = Utf8::ToUtf16(View());
    return Make(
        Utf8::FromUtf16(std::u16string_view(units).substr(static_cast<size_t>(start), static_cast<size_t>(length))));
}

int32_t String::IndexOf(std::string_view part, int32_t start) const {
    if (start < 0 || start > Length()) throw ArgumentOutOfRangeException("start");
    const std::string_view text = View();
    const size_t from = IsNull() || IsAscii() ? static_cast<size_t>(start) : Utf8::Offset(text, start);
    const size_t found = text.find(part, from);
    return found == std::string_view::npos ? -1 : Utf8::Length(text.substr(0, found));
}

int32_t String::LastIndexOf(std::string_view part) const {
    const size_t found = View().rfind(part);
    return found == std::string_view::npos ? -1 : Utf8::Length(View().substr(0, found));
}

String String::Trim() const {
    const std::string_view text = View();
    const char *first = nullptr, *last = nullptr;
    for (const char *at = text.data(), *end = at + text.size(); at != end;) {
        const char* start = at;
        if (Utf8::IsBlank(Utf8::Next(at, end))) continue;
        if (!first) first = start;
        last = at;
    }
    if (IsNull() || static_cast<size_t>(last - first) == text.size()) return *this;
    return first ? Make({first, last}) : Make("");
}

String String::ToLower() const { return IsNull() ? String() : MapCase(View(), towlower_l); }
String String::ToUpper() const { return IsNull() ? String() : MapCase(View(), towupper_l); }

String String::Replace(std::string_view part, std::string_view by) const {
    if (part.empty()) throw ArgumentException("The text to replace can't be empty.", "part");
    if (!Contains(part)) return *this;
    const std::string_view text = View();
    std::string replaced;
    size_t from = 0;
    for (size_t at; (at = text.find(part, from)) != std::string_view::npos; from = at + part.size())
        replaced.append(text, from, at - from).append(by);
    return Make(replaced.append(text, from));
}

List<String> String::Split(std::string_view separator, bool removeEmpty) const {
    if (IsNull()) throw NullReferenceException();
    List<String> pieces;
    auto add = [&](std::string_view piece) {
        if (!piece.empty() || !removeEmpty) pieces.Add(piece);
    };
    const std::string_view text = View();
    size_t from = 0;
    if (!separator.empty())
        for (size_t at; (at = text.find(separator, from)) != std::string_view::npos; from = at + separator.size())
            add(text.substr(from, at - from));
    add(text.substr(from));
    return pieces;
}

String String::Join(std::string_view separator, const List<String>& parts) {
    std::string joined;
    for (const String& part : parts) {
        if (&part != parts.begin()) joined.append(separator);
        joined.append(part.View());
    }
    return joined;
}

} // namespace Engine

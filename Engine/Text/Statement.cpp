#include "Text/Statement.h"

#include "Text/Format.h"

#include <charconv>

namespace Engine {

namespace {

std::vector<std::string_view> SplitAtBlanks(std::string_view text) {
    constexpr std::string_view blanks = " \t\r";
    std::vector<std::string_view> words;
    for (size_t start = 0; (start = text.find_first_not_of(blanks, start)) != text.npos; start += words.back().size())
        words.push_back(text.substr(start, text.find_first_of(blanks, start) - start));
    return words;
}

float ReadNumberWord(const SourceLine& line, std::string_view word) {
    float number = 0;
    const auto [end, error] = std::from_chars(word.begin(), word.end(), number);
    if (error != std::errc() || end != word.end() || !std::isfinite(number))
        line.Fail(Format("\"{0}\" is not a number.", word));
    return number;
}

String CountText(const StatementForm& form) {
    if (form.fewestNumbers == form.mostNumbers) return ToText(form.fewestNumbers);
    if (form.mostNumbers == StatementForm::Any) return Format("at least {0}", form.fewestNumbers);
    return Format("{0} to {1}", form.fewestNumbers, form.mostNumbers);
}

} // namespace

void SourceLine::Fail(const String& message) const {
    throw FormatException(Format("{0}:{1}: {2}", file, number, message));
}

std::vector<SourceLine> SplitLines(const String& file, std::string_view text) {
    std::vector<SourceLine> lines;
    for (int32_t number = 1; !text.empty(); number++) {
        const std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        const auto words = SplitAtBlanks(line.substr(0, line.find("//")));
        if (!words.empty()) lines.push_back({file, number, {words.begin(), words.end()}});
    }
    return lines;
}

Statement::Statement(const SourceLine& line, std::span<const StatementForm> forms) : verb(line.words[0]), _line(&line) {
    const auto form = std::ranges::find(forms, verb.View(), &StatementForm::verb);
    if (form == forms.end()) Fail("A line can't start with \"" + verb + "\" here.");
    if (std::ssize(line.words) <= form->names) Fail(Format("\"{0}\" needs {1} name(s).", verb, form->names));
    names.assign(line.words.begin() + 1, line.words.begin() + 1 + form->names);

    const auto allowed = SplitAtBlanks(form->options);
    for (const String& word : std::span(line.words).subspan(1 + form->names)) {
        if (!std::isalpha(static_cast<uint8_t>(word.View()[0])) && word != "|")
            (options.empty() ? numbers : options.back().numbers).push_back(ReadNumberWord(line, word));
        else if (form->options == "*" || std::ranges::count(allowed, word.View()))
            options.push_back({word});
        else
            Fail("\"" + verb + "\" has no option \"" + word + "\".");
    }
    const int32_t count = numbers.size();
    if (count < form->fewestNumbers || count > form->mostNumbers)
        Fail(Format("\"{0}\" needs {1} numbers, not {2}.", verb, CountText(*form), count));
}

const Statement::Option* Statement::Find(std::string_view option) const {
    const auto found = std::ranges::find_if(options, [&](const Option& candidate) { return candidate.name == option; });
    return found == options.end() ? nullptr : &*found;
}

std::span<const float> Statement::Numbers(std::string_view option) const {
    const Option* found = Find(option);
    return found ? found->numbers : std::span<const float>();
}

float Statement::Number(std::string_view option, float fallback, size_t index) const {
    const std::span<const float> found = Numbers(option);
    return index < found.size() ? found[index] : fallback;
}

Vector3 Statement::Vector(std::string_view option, float fallback, size_t first) const {
    return {Number(option, fallback, first), Number(option, fallback, first + 1), Number(option, fallback, first + 2)};
}

} // namespace Engine

#pragma once
#include "Types/List.h"
#include "Types/Vector.h"

namespace Engine {

// A line of a text file, split at blanks, without its // comment. It has at least one word.
struct SourceLine {
    String file;
    int32_t number = 0;
    std::vector<String> words;

    // Throws a FormatException such as "Models/Bots.model:12: ...".
    [[noreturn]] void Fail(const String& message) const;
};

std::vector<SourceLine> SplitLines(const String& file, std::string_view text);

// What a verb expects.
struct StatementForm {
    static constexpr int32_t Any = std::numeric_limits<int32_t>::max();

    std::string_view verb;
    int32_t names = 0;
    int32_t fewestNumbers = 0, mostNumbers = 0;
    std::string_view options; // separated by blanks; "*" allows every word
};

// A line of a model, clip or sound: a verb, its names, its numbers, then options with numbers of their own.
//
//     box brass  0 1 0  .4 .2 .4 bevel .05 mirror
class Statement {
public:
    struct Option {
        String name;
        std::vector<float> numbers;
    };

    // Throws a FormatException with file and line if the line fits none of the forms. The line must outlive this.
    Statement(const SourceLine& line, std::span<const StatementForm> forms);

    String verb;
    std::vector<String> names;
    std::vector<float> numbers;
    std::vector<Option> options;

    // Three numbers from this index on.
    Vector3 Vector(size_t first) const { return {numbers.at(first), numbers.at(first + 1), numbers.at(first + 2)}; }

    bool Has(std::string_view option) const { return Find(option); }
    // Returns the numbers of the option; none without it.
    std::span<const float> Numbers(std::string_view option) const;
    // Returns numbers of an option, and the fallback for each that the option lacks.
    float Number(std::string_view option, float fallback, size_t index = 0) const;
    Vector3 Vector(std::string_view option, float fallback, size_t first = 0) const;

    [[noreturn]] void Fail(const String& message) const { _line->Fail(message); }

private:
    const Option* Find(std::string_view option) const;

    const SourceLine* _line;
};

} // namespace Engine

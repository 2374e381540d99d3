#include "Benchmarks/Support/Compare.h"
#include "Text/Format.h"
#include "Text/Parse.h"

namespace {

constexpr int Count = 1000;

template<class T> std::vector<T> Numbers(double step) {
    std::vector<T> numbers;
    for (int i = 0; i < Count; i++) numbers.push_back(static_cast<T>((i - 300) * step));
    return numbers;
}

// Both ways make the text of every number: ours a String, theirs a std::string.
template<class T, class Number> void WriteAll(const char* name, double step, const char* format) {
    const auto numbers = Numbers<T>(step);
    Bench::Compare(name, 1, Count, [&] {
        for (const T number : numbers) Bench::Keep(ToText(number));
    }, [&] {
        char text[64];
        for (const T number : numbers) {
            const int size = snprintf(text, sizeof text, format, static_cast<Number>(number));
            Bench::Keep(std::string(text, size));
        }
    });
}

} // namespace

BENCH(ground, Texts) {
    WriteAll<int32_t, int>("ToText: an integer, beside snprintf", 12345, "%d");
    WriteAll<float, double>("ToText: a float, beside snprintf", 0.37, "%.7G");
    WriteAll<double, double>("ToText: a double, beside snprintf", 1 / 3.0, "%.15G");

    const auto numbers = Numbers<double>(1 / 7.0);
    std::vector<String> texts;
    for (const double number : numbers) texts.push_back(ToText(number));
    Bench::Compare("Parse: a double, beside strtod", 1, Count, [&] {
        for (const String& text : texts) Bench::Keep(Parse<double>(text));
    }, [&] {
        for (const String& text : texts) Bench::Keep(strtod(text.CString(), nullptr));
    });

    const String name = "Valkyrie";
    Bench::Compare("Format: a text and two integers, beside snprintf", 1.2, Count, [&] {
        for (int i = 0; i < Count; i++) Bench::Keep(Format("{0}: {1} of {2}", name, i, Count));
    }, [&] {
        char text[64];
        for (int i = 0; i < Count; i++) {
            const int size = snprintf(text, sizeof text, "%s: %d of %d", name.CString(), i, Count);
            Bench::Keep(std::string(text, size));
        }
    });
}

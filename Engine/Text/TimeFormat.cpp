#include "Text/TimeFormat.h"

#include "Text/ToText.h"

namespace Engine {

namespace {

// A number without a sign in at least so many digits.
void AppendPadded(std::string& text, int32_t number, int digits) {
    const NumberText shown(std::abs(number));
    const int missing = digits - int(std::string_view(shown).size());
    text.append(std::max(missing, 0), '0').append(shown);
}

constexpr std::array<std::string_view, 12> Months{"January", "February", "March", "April", "May", "June", "July",
    "August", "September", "October", "November", "December"};
constexpr std::array<std::string_view, 7> Days{
    "Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

// One or two letters show the number, three the start of the name, more the whole name.
void AppendNamed(std::string& text, int count, int32_t number, std::string_view name) {
    if (count <= 2)
        AppendPadded(text, number, count);
    else
        text.append(name.substr(0, count == 3 ? 3 : name.size()));
}

// The letters that dates and spans share; false for any other.
bool AppendClock(std::string& text, char letter, int count, TimeSpan time) {
    auto append = [&](int32_t number) {
        AppendPadded(text, number, std::min(count, 2));
        return true;
    };
    switch (letter) {
    case 'h': return append(time.Hours());
    case 'm': return append(time.Minutes());
    case 's': return append(time.Seconds());
    case 'f': {
        // The last digits of ten million and the ticks are those behind the point.
        const int64_t ticks = TimeSpan::Second.Ticks() + std::abs((time % TimeSpan::Second).Ticks());
        text.append(std::string_view(NumberText(ticks)).substr(1, count));
        return true;
    }
    default: return false;
    }
}

// Calls show(letter, count) for every run of one letter. A letter that it does not know stands as it is, and so do
// 'quoted text' and what follows a backslash.
template<class Show> void AppendPicture(std::string& text, std::string_view picture, Show show) {
    for (size_t at = 0, end; at < picture.size(); at = end) {
        const char c = picture[at];
        if (c == '\\' || c == '\'' || c == '"') {
            const size_t last = c == '\\' ? at + 1 : picture.find(c, at + 1);
            if (last >= picture.size())
                throw FormatException("The format \"" + String(picture) + "\" of a date or time is not understood.");
            end = last + 1;
            text.append(picture, at + 1, c == '\\' ? 1 : last - at - 1);
        } else {
            end = std::min(picture.find_first_not_of(c, at), picture.size());
            if (!show(c, end - at)) text.append(picture, at, end - at);
        }
    }
}

} // namespace

void AppendTime(std::string& text, DateTime date, std::string_view picture) {
    const TimeSpan time = date.TimeOfDay();
    AppendPicture(text, picture, [&](char letter, int count) {
        switch (letter) {
        case 'y': AppendPadded(text, count <= 2 ? date.Year() % 100 : date.Year(), count); return true;
        case 'M': AppendNamed(text, count, date.Month(), Months[date.Month() - 1]); return true;
        case 'd': AppendNamed(text, count, date.Day(), Days[date.DayOfWeek()]); return true;
        case 'H': return AppendClock(text, 'h', count, time);
        case 'h': AppendPadded(text, (time.Hours() + 11) % 12 + 1, std::min(count, 2)); return true;
        case 't': text.append(time.Hours() < 12 ? "AM" : "PM", std::min(count, 2)); return true;
        default: return AppendClock(text, letter, count, time);
        }
    });
}

void AppendTime(std::string& text, TimeSpan span, std::string_view picture) {
    if (picture == "c") { // the constant form
        text.append(ToText(span));
        return;
    }
    AppendPicture(text, picture, [&](char letter, int count) {
        if (letter != 'd') return AppendClock(text, letter, count, span);
        AppendPadded(text, span.Days(), count);
        return true;
    });
}

} // namespace Engine

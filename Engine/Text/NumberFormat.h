#pragma once
#include "Text/ToText.h"

namespace Engine {

// A parsed number format; Format.h lists the syntax.
class NumberFormat {
public:
    // The format can't be empty.
    explicit NumberFormat(std::string_view format);

    // Letter and number of a format like N2: the letter is in lower case, and 0 for a custom pattern; the number is -1
    // if there is none.
    char Letter() const { return _letter; }
    int Digits() const { return _digits; }

    void AppendTo(std::string& text, const NumberText& number, char thousands) const;

private:
    void ReadPicture(std::string_view picture);

    char _letter = 0;
    int _digits = -1;
    // Digits that show before and behind the point, and the text around them.
    int _integers = 1, _minDecimals = 0, _maxDecimals = 0;
    bool _isGrouped = false;
    std::string_view _before, _after;
};

} // namespace Engine

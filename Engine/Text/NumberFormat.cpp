/*
 * Shapes the plain decimal text of a number by a format. The constructor turns a letter form such
 * as N2, or a picture through ReadPicture, into the same few settings: least integer digits, least
 * and most decimals, grouping and surrounding text. AppendTo puts the digits of the number into a
 * DigitRow, rounds them there as decimal characters, and writes them out place by place. A
 * NumberFormat keeps views into its format, whose characters must outlive it.
 */
#include "Text/NumberFormat.h"

#include <charconv>

namespace Engine {

namespace {

FormatException NotUnderstood(std::string_view format) {
    return FormatException("The format \"" + String(format) + "\" of a number is not understood.");
}

// The digits of a number that count, from the first to the last that is not zero.
class DigitRow {
public:
    // The text must come without its sign, which would count as a digit. Zeros before the first
    // other digit are not stored, but behind the point they move _before down. An exponent is
    // added to it: 1.5E+20 is the digits 15 with _before 21.
    explicit DigitRow(std::string_view number) {
        const char* at = number.begin();
        for (bool isBehindPoint = false; at != number.end() && *at != 'E'; at++) {
            if (*at == '.') {
                isBehindPoint = true;
            } else if (*at != '0' || _count > 0) {
                _digits[_count++] = *at;
                _before += !isBehindPoint;
            } else {
                _before -= isBehindPoint;
            }
        }
        if (at == number.end()) return;
        int exponent = 0;
        // std::from_chars takes a minus but no plus, so a plus is skipped.
        std::from_chars(at + (at[1] == '+' ? 2 : 1), number.end(), exponent);
        _before += exponent;
    }

    void Times100() { _before += 2; }

    // Keeps so many behind the point; halves go away from zero.
    void Round(int decimals) {
        // The index of the first digit to drop. For 9.996 with 2 decimals it is 3, and the 6 there
        // rounds up: the nines are dropped as they would turn to zeros, the row is empty, and a
        // new first digit 1 with _before 2 makes it 10. Without a carry trailing zeros are
        // dropped, so that Behind() ends at the last digit that counts.
        const int kept = _before + decimals;
        const bool isUp = kept >= 0 && kept < _count && _digits[kept] >= '5';
        _count = std::clamp(kept, 0, _count);
        while (_count > 0 && _digits[_count - 1] == (isUp ? '9' : '0')) _count--;
        if (isUp && _count == 0) {
            _digits[_count++] = '0';
            _before++;
        }
        if (isUp) _digits[_count - 1]++;
        if (_count == 0) _before = 0;
    }

    bool IsZero() const { return _count == 0; }
    // How many stand before the point, and behind it; 0.001 has -2 and 3.
    int Before() const { return _before; }
    // Negative when zeros before the point were dropped: 100 is the digit 1 with Before() 3, which
    // gives -2.
    int Behind() const { return _count - _before; }

    // Place 0 is the first behind the point, -1 the last before it.
    char operator[](int place) const {
        const int index = _before + place;
        return index >= 0 && index < _count ? _digits[index] : '0';
    }

private:
    char _digits[32];
    int _count = 0, _before = 0;
};

} // namespace

NumberFormat::NumberFormat(std::string_view format) {
    const char letter = format[0] | 0x20;
    if (letter < 'a' || letter > 'z' || !std::all_of(format.begin() + 1, format.end(), IsDigit)) {
        ReadPicture(format);
        return;
    }
    // Outside text may ask for no more than 99 digits.
    if (format.size() > 3 || std::string_view("dfgnpx").find(letter) == std::string_view::npos)
        throw NotUnderstood(format);
    _letter = letter;
    std::from_chars(format.begin() + 1, format.end(), _digits);
    if (letter == 'd') {
        _integers = std::max(_digits, 1);
    } else {
        _minDecimals = _maxDecimals = _digits < 0 ? 2 : _digits;
        _isGrouped = letter != 'f';
        if (letter == 'p') _after = " %";
    }
}

void NumberFormat::ReadPicture(std::string_view picture) {
    const size_t start = std::min(picture.find_first_of("0#."), picture.size());
    const size_t end = std::min(picture.find_first_not_of("0#.,", start), picture.size());
    _before = picture.substr(0, start);
    _after = picture.substr(end);
    // A second group of digit places behind other text, as in 0-0, is refused.
    if (start == end || _after.find_first_of("0#") != _after.npos) throw NotUnderstood(picture);
    // A picture without a 0 before the point shows no integer digit for 0.5: #.## gives .5.
    _integers = 0;
    bool isBehindPoint = false;
    for (const char c : picture.substr(start, end - start)) {
        if (c == ',') {
            _isGrouped = true;
        } else if (c == '.') {
            if (isBehindPoint) throw NotUnderstood(picture);
            isBehindPoint = true;
        } else if (isBehindPoint) {
            _maxDecimals++;
            // A 0 also makes the # places before it show: 0.#0 has at least 2 decimals, 0.0## at
            // least 1 and at most 3.
            if (c == '0') _minDecimals = _maxDecimals;
        } else if (c == '0' || _integers > 0) {
            _integers++;
        }
    }
}

void NumberFormat::AppendTo(std::string& text, const NumberText& shown, char thousands) const {
    const std::string_view number = shown;
    // NaN and the infinities have no digits.
    if (_letter == 'g' || !IsDigit(number.back())) {
        text.append(number);
        return;
    }
    const bool isNegative = number.starts_with('-');
    DigitRow digits(number.substr(isNegative));
    if (_letter == 'p') digits.Times100();
    digits.Round(_maxDecimals);
    // Decided after rounding, so -0.001 in F2 is 0.00 without a minus.
    if (isNegative && !digits.IsZero()) text.push_back('-');
    text.append(_before);
    for (int left = std::max(digits.Before(), _integers); left > 0; left--) {
        text.push_back(digits[-left]);
        // left counts the places down to the point, so 1234567 gets its separators after places 7
        // and 4: 1,234,567.
        if (_isGrouped && left > 1 && left % 3 == 1) text.push_back(thousands);
    }
    const int decimals = std::max(digits.Behind(), _minDecimals);
    if (decimals > 0) text.push_back('.');
    for (int place = 0; place < decimals; place++) text.push_back(digits[place]);
    text.append(_after);
}

} // namespace Engine

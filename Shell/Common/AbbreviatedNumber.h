#pragma once
#include "Mvvm/ValueConverter.h"

namespace Features::NumberAbbreviations::Utils {

// Numbers that fit a small place: 1234567 is "1.23M". The letters are K, M, B, T, q and Q.
namespace AbbreviatedNumber {

constexpr int32_t minLength = 5, maxLength = 8, defaultLength = minLength;

// Rounds toward zero. The text has at most so many characters.
String Format(int64_t value, int32_t length = defaultLength);

} // namespace AbbreviatedNumber

// Not used by the game.
struct AbbreviatedNumberConverter : Kvd::Mvvm::SourceToTargetConverter<int64_t, String> {
    int32_t length = AbbreviatedNumber::defaultLength;

protected:
    String From(const int64_t& value, const Kvd::Mvvm::BindingContext&) override {
        return AbbreviatedNumber::Format(value, length);
    }
};
DESCRIBED(AbbreviatedNumberConverter)

} // namespace Features::NumberAbbreviations::Utils

namespace AbbreviatedNumber = Features::NumberAbbreviations::Utils::AbbreviatedNumber;

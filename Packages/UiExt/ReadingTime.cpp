#include "UiExt/ReadingTime.h"

namespace Kvd::UiExt {

float ReadingTime(const String& text) {
    constexpr float toNotice = 0.5f, forWord = 0.3f; // seconds
    int32_t words = 0;
    bool isInWord = false;
    for (const char character : text.View()) {
        const bool isSpace = character == ' ' || character == '\n';
        words += !isSpace && !isInWord;
        isInWord = !isSpace;
    }
    return toNotice + forWord * float(words);
}

} // namespace Kvd::UiExt

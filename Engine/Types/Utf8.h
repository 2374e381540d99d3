#pragma once

// Text is UTF-8 in memory; lengths, positions and order that can be seen count UTF-16 units.
namespace Engine::Utf8 {

constexpr char32_t Replacement = 0xFFFD;

// Reads one character and moves on. A malformed sequence reads as U+FFFD and always moves by at least one byte.
char32_t Next(const char*& at, const char* end);

void Append(std::string& text, char32_t character);

// Returns whether the character is white space, in any script.
bool IsBlank(char32_t character);

bool IsValid(std::string_view bytes);
bool IsAscii(std::string_view bytes);

// Returns the text with every malformed sequence replaced by U+FFFD.
std::string Repair(std::string_view bytes);

// How many UTF-16 units the text takes.
int32_t Length(std::string_view text);

// The byte where the UTF-16 unit of this index starts; the text's size when there are fewer. Inside a pair of
// surrogates it is the byte after the character.
size_t Offset(std::string_view text, int32_t unit);

// Orders by UTF-16 unit: differs from the order of bytes above U+FFFF.
int Compare(std::string_view a, std::string_view b);

std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view units);

} // namespace Engine::Utf8

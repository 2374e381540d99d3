#pragma once
#include "Types/DateTime.h"

namespace Engine {

// Appends a date or a time span in a custom pattern; Format.h lists the syntax.
void AppendTime(std::string& text, DateTime date, std::string_view picture);
void AppendTime(std::string& text, TimeSpan span, std::string_view picture);

} // namespace Engine

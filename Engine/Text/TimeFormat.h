#pragma once
#include "Types/DateTime.h"

namespace Engine {

// Adds a date or a time span to the text, shown by a picture; Format.h lists what can be written.
void AppendTime(std::string& text, DateTime date, std::string_view picture);
void AppendTime(std::string& text, TimeSpan span, std::string_view picture);

} // namespace Engine

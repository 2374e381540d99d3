#pragma once
#include "Types/String.h"

// Reads the process's environment variables. A missing or empty one gives the fallback.
namespace Roomfall::EnvironmentHelper {

String GetString(const char* key, const String& fallback);
// Only "true" and "yes", in any letter case, are true.
bool GetBool(const char* key, bool fallback);
// A value that is no integer gives the fallback too.
int32_t GetInt(const char* key, int32_t fallback);

} // namespace Roomfall::EnvironmentHelper

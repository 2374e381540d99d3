#include "Utilities/EnvironmentHelper.h"

#include "Text/Parse.h"

#include <cstdlib>

namespace Roomfall::EnvironmentHelper {

String GetString(const char* key, const String& fallback) {
    const char* value = std::getenv(key);
    return value && *value ? String(value) : fallback;
}

bool GetBool(const char* key, bool fallback) {
    const String value = GetString(key, "").ToLower();
    return value.IsNullOrEmpty() ? fallback : value == "true" || value == "yes";
}

int32_t GetInt(const char* key, int32_t fallback) { return TryParse<int32_t>(GetString(key, "")).value_or(fallback); }

} // namespace Roomfall::EnvironmentHelper

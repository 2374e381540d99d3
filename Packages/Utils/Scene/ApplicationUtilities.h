#pragma once

// What is reported about the system; here it doesn't tell.
namespace ApplicationUtilities {

constexpr const char *OSName = "unknown", *OSVersion = "unknown";

} // namespace ApplicationUtilities

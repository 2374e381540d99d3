#pragma once

// What reports say about the system, which this platform leaves open.
namespace ApplicationUtilities {

constexpr const char *OSName = "unknown", *OSVersion = "unknown";

} // namespace ApplicationUtilities

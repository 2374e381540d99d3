#pragma once
#include "Types/String.h"

// What the device says about itself.
namespace Jub::Platform::Information {

// Size of the file system that keeps the player's progress, in bytes.
int64_t GetFileSystemSize();
int64_t GetFileSystemFreeSize();

// Distinguishes this device from others: 16 hexadecimal digits, drawn at the first call. It reveals nothing about the
// machine or its user.
String androidId();

} // namespace Jub::Platform::Information

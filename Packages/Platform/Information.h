#pragma once
#include "Types/String.h"

// What the device says about itself.
namespace Jub::Platform::Information {

// Size of the file system that keeps the player's progress, in bytes.
int64_t GetFileSystemSize();
int64_t GetFileSystemFreeSize();

// Tells this device from others: 16 hexadecimal digits, drawn when they are first asked for. It says nothing about the
// machine or who uses it.
String androidId();

} // namespace Jub::Platform::Information

#pragma once

// What the device says about itself.
namespace Jub::Platform::Information {

// Of the file system that keeps the player's progress, in bytes.
int64_t GetFileSystemSize();
int64_t GetFileSystemFreeSize();

} // namespace Jub::Platform::Information

#pragma once
#include "Types/String.h"

// Writes a file when the program crashes: the signal, the calls that led there, and texts that were kept for it.
namespace Kvd::Crashlytics::CrashFile {

// The texts must stay where they are in memory until Disarm.
void Arm(const String& path, std::initializer_list<const std::string*> texts);
void Disarm();

} // namespace Kvd::Crashlytics::CrashFile

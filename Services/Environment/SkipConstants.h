#pragma once
#include "Files/Files.h"
#include "Files/Folders.h"

namespace Kvd::Ibo {

// Switches for testers.
struct SkipConstants {
    // Set by a hidden sequence of taps on the maintenance window.
    bool shouldSkipMaintenance = false;

    // Are fatal errors written to "exception.txt"? They are while the data folder has a file "enable-log-exception".
    static bool isEnabledExceptionStore() { return IsFileExist("enable-log-exception"); }
    static bool IsFileExist(const String& name) {
        return Files::Exists(Files::PathBelow(Folders::Current().data, name));
    }
    static void WriteText(const String& name, const String& text) {
        Files::Write(Files::PathBelow(Folders::Current().data, name), text);
    }
};

} // namespace Kvd::Ibo

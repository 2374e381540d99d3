#pragma once

// The log of the running game. It starts with the program: lines go to standard error and to the file "log.txt" in the
// cache folder, and so do uncaught errors and whatever is printed to standard error.
//
// The settings come from "loggingSettings.xml" in the folder of the player's settings, or else from
// "Conf/loggingSettings.xml" in the content.
namespace Kvd::Diagnostics::LoggingEngine {

// Starts logging; later calls do nothing.
void Init();

} // namespace Kvd::Diagnostics::LoggingEngine

#pragma once
#include "Diagnostics/LoggingSettings.h"
#include "Types/Bytes.h"

// Logging settings as an XML document:
//
//     <LoggingSettings>
//         <formatSettings>
//             <Format name="log.txt" addLevel="True" loggerNamePosition="Leading" />
//         </formatSettings>
//         <loggerSettings>
//             <Logger name="Gameplay.ECS" captureStackTrace="Capture">
//                 <logLevels>
//                     <Format name="log.txt" LogLevel="Debug" />
//                 </logLevels>
//             </Logger>
//         </loggerSettings>
//     </LoggingSettings>
namespace Kvd::Diagnostics::LoggingSettingsSerialization {

Bytes Serialize(const LoggingSettings& settings);

// Reads the settings from an XML document; returns none when it has neither section, and throws when one is wrong.
std::optional<LoggingSettings> Deserialize(std::string_view document);

// Writes the settings to a file, or reads them from one.
void SaveToFile(const LoggingSettings& settings, const String& path);
std::optional<LoggingSettings> LoadFromFile(const String& path);

} // namespace Kvd::Diagnostics::LoggingSettingsSerialization

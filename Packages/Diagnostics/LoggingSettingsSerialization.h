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

// None when the document has neither section; one that is wrong is an error.
std::optional<LoggingSettings> Deserialize(std::string_view document);

// The same with a file.
void SaveToFile(const LoggingSettings& settings, const String& path);
std::optional<LoggingSettings> LoadFromFile(const String& path);

} // namespace Kvd::Diagnostics::LoggingSettingsSerialization

#include "Partners/AnalyticsFile.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"

#include <fstream>

namespace OLVA {

void AnalyticsFile::Append(std::string_view line) {
    const int64_t size = std::ssize(line) + 1;
    if (size > _maxBytes) return;
    try {
        if (!Files::Exists(_path))
            Files::CreateFolder(Files::FolderOf(_path));
        else if (Files::Size(_path) + size > _maxBytes)
            Files::Move(_path, _path + ".old");
        std::ofstream file(std::string(_path.View()), std::ios::app);
        if (!(file << line << '\n').flush()) throw IOException("Can't append to " + _path + ".");
    } catch (const Exception& error) {
        if (!std::exchange(_hasWarned, true)) LOG(Warn, "Analytics events are dropped: {0}", error.Message());
    }
}

} // namespace OLVA

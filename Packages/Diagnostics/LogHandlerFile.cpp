#include "Diagnostics/LogHandlerFile.h"

namespace Kvd::Diagnostics {

LogHandlerFile::LogHandlerFile(String path) : _path(std::move(path)) {
    rename(_path.CString(), (_path + ".bak").CString()); // there may be none
}

void LogHandlerFile::Handle(const LogRecord& record) {
    _file.clear(); // after a full disk the next line is tried again
    if (!_file.is_open()) _file.open(_path.CString());
    _file << record.formattedMessage.View() << std::endl;
}

} // namespace Kvd::Diagnostics

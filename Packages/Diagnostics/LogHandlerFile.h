#pragma once
#include "Diagnostics/ILogHandler.h"

#include <fstream>

namespace Kvd::Diagnostics {

// Writes lines to a new file. The old one stays beside it, with ".bak" at the end of its name.
class LogHandlerFile : public ILogHandler {
public:
    explicit LogHandlerFile(String path);
    void Handle(const LogRecord& record) override;

private:
    String _path;
    std::ofstream _file;
};

} // namespace Kvd::Diagnostics

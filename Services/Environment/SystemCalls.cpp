#include "Environment/SystemCalls.h"

#include "Diagnostics/Log.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

namespace Kvd::Ibo {

bool IsOpenableUrl(const String& url) {
    const bool hasKnownScheme = url.StartsWith("https://") || url.StartsWith("http://") || url.StartsWith("market://");
    return hasKnownScheme && std::ranges::none_of(url.View(), [](uint8_t c) { return c <= ' '; });
}

void OpenUrlInBrowser(const String& url) {
    if (!IsOpenableUrl(url)) return LOG_AS(AppLogger, Warn, "The address {0} is not opened.", url);
    const char* const arguments[] = {"xdg-open", url.CString(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, arguments[0], nullptr, nullptr, const_cast<char* const*>(arguments), environ) != 0)
        return LOG_AS(AppLogger, Warn, "There is no browser to open {0}.", url);
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
}

} // namespace Kvd::Ibo

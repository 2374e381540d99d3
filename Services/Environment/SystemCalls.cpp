#include "Environment/SystemCalls.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"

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
    // The browser gets the variables that the game was started with, and none that it has set for its graphics driver.
    Bytes started = Files::Read("/proc/self/environ");
    std::vector<char*> variables;
    for (size_t at = 0; at < started.size(); at += strlen(&started[at]) + 1) variables.push_back(&started[at]);
    variables.push_back(nullptr);
    pid_t child = 0;
    if (posix_spawnp(&child, arguments[0], nullptr, nullptr, const_cast<char**>(arguments), variables.data()) != 0)
        return LOG_AS(AppLogger, Warn, "There is no browser to open {0}.", url);
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
}

} // namespace Kvd::Ibo

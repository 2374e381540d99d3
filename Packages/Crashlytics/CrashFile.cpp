#include "Crashlytics/CrashFile.h"

#include "Platform/ThreadInfoService.h"
#include "Tasks/SignalStack.h"

#include <execinfo.h>
#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

namespace Kvd::Crashlytics::CrashFile {

namespace {

constexpr std::pair<int, std::string_view> Signals[] = {
    {SIGSEGV, "Access to memory that is not there\n"},
    {SIGBUS, "Access to memory that can't be read\n"},
    {SIGFPE, "An impossible calculation\n"},
    {SIGILL, "An unknown instruction\n"},
    {SIGABRT, "The program gave up\n"},
};
struct sigaction before[std::size(Signals)];

String armedPath;
std::vector<const std::string*> armedTexts;

void Write(int file, std::string_view text) {
    if (write(file, text.data(), text.size()) < 0) return; // nothing more can be done
}

// Runs in the middle of anything: it must not take memory or locks.
void WriteFile(std::string_view reason) {
    const int file = open(armedPath.CString(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return;
    Write(file, reason);
    void* calls[64];
    backtrace_symbols_fd(calls, backtrace(calls, std::size(calls)), file);
    Write(file, Features::ThreadInfo::Runtime::ThreadInfoService::Description());
    for (const std::string* text : armedTexts) {
        Write(file, "\n");
        Write(file, *text);
    }
    close(file);
}

void Handle(int signal, siginfo_t* info, void*) {
    static std::atomic<pid_t> reporter = 0;
    const pid_t self = gettid();
    pid_t first = 0;
    if (reporter.compare_exchange_strong(first, self))
        for (const auto& [own, reason] : Signals)
            if (own == signal) WriteFile(reason);
    // Several threads often crash at once. The first one ends the program when its report is written.
    if (first != 0 && first != self)
        for (;;) pause();
    for (size_t i = 0; i < std::size(Signals); i++) sigaction(Signals[i].first, &before[i], nullptr);
    // A signal that was sent is sent again, and a fault happens again: the former handler, or the system, ends the
    // program.
    if (info->si_code <= 0) raise(signal);
}

} // namespace

void Arm(const String& path, std::initializer_list<const std::string*> texts) {
    Disarm();
    armedPath = path;
    armedTexts = texts;
    void* call;
    backtrace(&call, 1); // the first time takes memory
    struct sigaction action = {};
    action.sa_sigaction = Handle;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    AddSignalStack();
    for (size_t i = 0; i < std::size(Signals); i++) sigaction(Signals[i].first, &action, &before[i]);
}

void Disarm() {
    if (std::exchange(armedPath, nullptr) == nullptr) return;
    for (size_t i = 0; i < std::size(Signals); i++) sigaction(Signals[i].first, &before[i], nullptr);
}

} // namespace Kvd::Crashlytics::CrashFile

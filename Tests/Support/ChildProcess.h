#pragma once
#include "Tasks/Workers.h"
#include "Types/Exception.h"

#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

namespace Tests {

// A process that reports numbers while it works. It is killed at the end at the latest.
class ChildProcess {
public:
    using Report = std::function<void(int)>;

    explicit ChildProcess(const std::function<void(const Report&)>& work) {
        int ends[2];
        if (pipe(ends) != 0) throw Engine::IOException("There is no pipe.");
        Engine::Workers::Finish(); // a thread at work could hold a lock that the child needs
        // As fork() does, but the sanitizers don't make it wait for thirty milliseconds.
        _process = syscall(SYS_clone, SIGCHLD, nullptr, nullptr, nullptr, nullptr);
        if (_process == 0) Run(work, ends[1]);
        close(ends[1]);
        _reports = ends[0];
    }
    ~ChildProcess() {
        Kill();
        close(_reports);
    }
    void Kill() {
        if (_process == 0) return;
        kill(_process, SIGKILL);
        waitpid(_process, nullptr, 0);
        _process = 0;
    }
    // Waits for the next number; none when the process has ended and all were read.
    std::optional<int> Next() {
        int number;
        if (read(_reports, &number, sizeof number) != sizeof number) return {};
        return number;
    }

private:
    // An error ends the process: it must never come back to the tests.
    [[noreturn]] static void Run(const std::function<void(const Report&)>& work, int reports) noexcept {
        work([&](int number) { (void)!write(reports, &number, sizeof number); });
        _exit(0);
    }

    pid_t _process;
    int _reports;
};

} // namespace Tests

#include "Tasks/SignalStack.h"

#include <signal.h>

namespace Engine {

namespace {

class SignalStack {
public:
    SignalStack() {
        stack_t present;
        if (sigaltstack(nullptr, &present) != 0 || !(present.ss_flags & SS_DISABLE)) return;
        _bytes.resize(1 << 16);
        const stack_t added = {.ss_sp = _bytes.data(), .ss_flags = 0, .ss_size = _bytes.size()};
        sigaltstack(&added, nullptr);
    }
    ~SignalStack() {
        const stack_t none = {.ss_sp = nullptr, .ss_flags = SS_DISABLE, .ss_size = 0};
        if (!_bytes.empty()) sigaltstack(&none, nullptr);
    }

private:
    std::vector<std::byte> _bytes;
};

} // namespace

void AddSignalStack() { thread_local const SignalStack stack; }

} // namespace Engine

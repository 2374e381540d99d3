#include "Types/StackTrace.h"

#include "Types/Exception.h"

// libbacktrace comes with the compiler's own libraries, and its header lies where only gcc looks.
extern "C" {
struct backtrace_state;
using ErrorCallback = void (*)(void* data, const char* message, int number);
backtrace_state* backtrace_create_state(const char* program, int isThreaded, ErrorCallback, void* data);
int backtrace_simple(
    backtrace_state*, int skipped, int (*found)(void* data, uintptr_t address), ErrorCallback, void* data);
int backtrace_pcinfo(backtrace_state*, uintptr_t address,
    int (*found)(void* data, uintptr_t address, const char* file, int line, const char* function), ErrorCallback,
    void* data);
int backtrace_syminfo(backtrace_state*, uintptr_t address,
    void (*found)(void* data, uintptr_t address, const char* symbol, uintptr_t value, uintptr_t size), ErrorCallback,
    void* data);
}

namespace Engine {

namespace {

void Ignore(void*, const char*, int) {}

backtrace_state* Program() {
    static backtrace_state* const program = backtrace_create_state(nullptr, true, Ignore, nullptr);
    return program;
}

struct Call {
    String function, file;
    int line;
};

// More than one where functions were inlined, innermost first.
std::vector<Call> CallsAt(uintptr_t address) {
    std::vector<Call> calls;
    auto add = [](void* data, uintptr_t, const char* file, int line, const char* function) {
        if (function) static_cast<std::vector<Call>*>(data)->push_back({function, file, line});
        return 0;
    };
    backtrace_pcinfo(Program(), address, add, Ignore, &calls);
    // An inlined one has its short name only, but that around it has a symbol.
    auto name = [](void* data, uintptr_t, const char* symbol, uintptr_t, uintptr_t) {
        if (symbol) static_cast<Call*>(data)->function = Demangle(symbol);
    };
    if (!calls.empty()) backtrace_syminfo(Program(), address, name, Ignore, &calls.back());
    return calls;
}

} // namespace

StackTrace::StackTrace(const void* from) {
    struct Walk {
        StackTrace& trace;
        uintptr_t start;
    } walk{*this, reinterpret_cast<uintptr_t>(from) - 1}; // addresses are given as those of the calls
    auto add = [](void* data, uintptr_t address) {
        auto& [trace, start] = *static_cast<Walk*>(data);
        if (trace._count > 0 || address == start) trace._calls[trace._count++] = address;
        return static_cast<int>(trace._count == trace._calls.size());
    };
    backtrace_simple(Program(), 0, add, Ignore, &walk);
}

String StackTrace::ToText(bool withPaths) const {
    std::string text;
    for (const uintptr_t address : std::span(_calls).first(_count))
        for (const auto& [function, file, line] : CallsAt(address)) {
            std::string_view shown = file;
            if (!withPaths) shown.remove_prefix(shown.rfind('/') + 1);
            text.append(text.empty() ? "" : "\n").append(function).append(" (at ").append(shown).append(":");
            text.append(std::to_string(line)).append(")");
        }
    return text;
}

} // namespace Engine

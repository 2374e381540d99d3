#pragma once
// What every file may use without naming it; built once as a precompiled header.
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wdeprecated-declarations" // std::stable_sort uses what the library has deprecated
#include <algorithm>
#pragma clang diagnostic pop
#include <array>
#include <atomic>
#include <bit>
#include <chrono>
#include <cmath>
#include <concepts>
#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <exception>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <mutex>
#include <new>
#include <numeric>
#include <optional>
#include <source_location>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <variant>
#include <vector>

// The game is written in many namespaces, and every one of them builds on the engine.
namespace Engine {}
using namespace Engine;

#pragma once
#include "Types/String.h"

namespace Kvd::Ibo {

// Ends the program after this frame.
struct ApplicationQuit : std::function<void()> {
    using function::function;
};

// Opens an address in the system's browser.
struct OpenUrl : std::function<void(const String& url)> {
    using function::function;
};

// Returns whether an address from outside may be opened: only http, https and store addresses.
bool IsOpenableUrl(const String& url);
// Hands the address to xdg-open, without a shell. Other addresses than openable ones are refused with a warning.
void OpenUrlInBrowser(const String& url);

} // namespace Kvd::Ibo

using Kvd::Ibo::ApplicationQuit;
using Kvd::Ibo::OpenUrl;

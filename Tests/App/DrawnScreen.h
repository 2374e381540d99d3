#pragma once
#include "Types/Disposable.h"
#include "Ui/Ui.h"

// With ROOMFALL_LATE_FRAMES=20 a test also draws, in memory, and each frame that takes the main thread more than 20 ms
// is printed with what it read, compiled or copied. So is what `getWindows` returns, whenever it changes. Without that
// variable it does nothing.
inline bool FindsLateFrames() { return std::getenv("ROOMFALL_LATE_FRAMES"); }
Disposable DrawToFindLateFrames(const Ui& ui, std::function<String()> getWindows);

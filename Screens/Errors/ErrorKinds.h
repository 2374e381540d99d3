#pragma once
#include "Types/Exception.h"

namespace Kvd::Ibo {

// Returns what a refusal of the backend tells the player, whichever request it answers: that his session has expired,
// that there is newer content, or that the backend is closed. Other failures stay as they are.
std::exception_ptr MeaningOf(const std::exception_ptr& error);
// Returns whether the failure, or its cause, asks for newer content.
bool IsContentUpdateRequest(const std::exception_ptr& error);
// Returns whether the failure is a time-out or a lost connection.
bool IsNetworkFailure(const std::exception_ptr& error);
// Returns whether the failure goes to crash reporting. Those of the network don't.
bool ShouldReport(const std::exception_ptr& error);
// Returns whether the support could help with the failure.
bool ShouldOfferSupport(const std::exception_ptr& error);

} // namespace Kvd::Ibo

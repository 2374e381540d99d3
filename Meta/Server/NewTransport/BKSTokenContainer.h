#pragma once
#include "Streams/ReactiveProperty.h"

namespace Kvd::NewTransport {

// Identifies the player to the backend as long as the session lasts. It leaves the program only in requests.
class BKSTokenContainer {
public:
    ReactiveProperty<String> token{String()};

    // The player that the token stands for; none without one.
    String GetPlayerId() const;
};

} // namespace Kvd::NewTransport

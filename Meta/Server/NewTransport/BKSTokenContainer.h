#pragma once
#include "Streams/ReactiveProperty.h"

namespace Kvd::NewTransport {

// What proves to the backend who plays, as long as the session lasts. It never leaves the program but in requests.
class BKSTokenContainer {
public:
    ReactiveProperty<String> token{String()};

    // Whom the token stands for; none without one.
    String GetPlayerId() const;
};

} // namespace Kvd::NewTransport

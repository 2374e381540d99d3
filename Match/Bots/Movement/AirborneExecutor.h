#pragma once
#include "Bots/Mind/Executor.h"

namespace Gameplay::AI {

// The base of executors that carry a walking bot through the air themselves. Meanwhile its agent rests, and stuns and
// slowdowns wait for the landing.
class AirborneExecutor : public Executor {
public:
    using Executor::Executor;

    void Reset() override { _state = State::Init; }
    void OnStopped() override;

protected:
    EXECUTOR_STATES(Init, Start, Jump, Landing)

    void TakeOff(Vector3 endPos);
    // Asks the movement to put the bot there in this frame, looking along the jump.
    void PlaceAt(Vector3 position);

    Vector3 _startPos, _endPos, _lookDirection;
    float _time = 0; // seconds
};

} // namespace Gameplay::AI

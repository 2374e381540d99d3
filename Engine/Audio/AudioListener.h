#pragma once
#include "Scene/Component.h"

namespace Engine {

// The position from which the player hears. The first active listener is used.
class AudioListener : public Component {
public:
    // Returns nullptr when no listener is active.
    static const AudioListener* Current();

protected:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(AudioListener)

} // namespace Engine

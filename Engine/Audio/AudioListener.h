#pragma once
#include "Scene/Component.h"

namespace Engine {

// Where the player hears from. The first active one counts.
class AudioListener : public Component {
public:
    // nullptr when there is none.
    static const AudioListener* Current();

protected:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(AudioListener)

} // namespace Engine

#include "Audio/AudioListener.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(AudioListener, BASE(Component))

static std::vector<const AudioListener*> active;

const AudioListener* AudioListener::Current() { return active.empty() ? nullptr : active.front(); }
void AudioListener::OnEnable() { active.push_back(this); }
void AudioListener::OnDisable() { std::erase(active, this); }

} // namespace Engine

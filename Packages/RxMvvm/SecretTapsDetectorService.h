#pragma once
#include "Scene/Event.h"
#include "Types/Map.h"
#include "Types/Rect.h"

namespace Kvd::Utils {

// Tells when the player taps on places of the screen in a secret order, while it is active. Not used by the game.
//
//     { "@type": "SecretTapsDetectorService", "rects": [[0, 0, 0.2, 0.2], [0.8, 0, 0.2, 0.2]], "tapSequence": [0, 1,
//     1],
//       "onSecretTapsDetected": { "calls": [ { "target": "", "action": "OnSecretSequenceCompleted" } ] } }
class SecretTapsDetectorService final : public Component, public IUpdate {
public:
    // The longest that a tap may take, and that the next one may be waited for, in seconds.
    float detectionTimeout = 0.5f;
    List<int32_t> tapSequence; // indices of the places
    List<Rect> rects;          // parts of the screen, whose upper left corner is (0, 0) and lower right one (1, 1)

    Event<> onSecretTapsDetected;

private:
    void OnEnable() override;
    void Update() override;

    bool ValidateConfig() const;
    // Where fingers were lifted in this frame.
    std::vector<Vector2> CollectTaps();

    bool _isValid = false;
    int32_t _currentSequenceState = 0; // how many taps were right
    double _lastTap = 0;
    Map<int32_t, double> _touches; // when they began
};
DESCRIBED(SecretTapsDetectorService)

} // namespace Kvd::Utils

#include "Animation/Animation.h"
#include "Bindings/ListView.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

// Holds the animation of a list's item in its first frame, and plays it after a delay that grows with the item's index.
class ListViewItemAnimationDelayedStart final : public Component, public IUpdate {
public:
    Handle<Animation> _animationToStart;
    float _delaySeconds = 0; // for each step of the index
    int32_t _indexOffset = 0;
    bool _useUnscaledTime = false;

private:
    // A pooled item is activated anew each time it is used.
    void OnEnable() override {
        _timer = 0;
        _isAnimationStarted = _animationToStart->playsAutomatically = false;
        _animationToStart->Stop();
        _animationToStart->Sample();
    }
    void Update() override {
        if (_isAnimationStarted) return;
        const auto* item = Object().GetComponent<ListViewItem>();
        _isAnimationStarted = _timer > _delaySeconds * ((item ? item->dataIndex() : 0) + _indexOffset);
        if (_isAnimationStarted) _animationToStart->Play();
        const Time& time = Application::Get().GetTime();
        _timer += _useUnscaledTime ? time.unscaledDelta : time.delta;
    }

    float _timer = 0; // in seconds
    bool _isAnimationStarted = false;
};
DESCRIBE(ListViewItemAnimationDelayedStart,
    BASE(Component) FIELDS(_animationToStart, _delaySeconds, _indexOffset, _useUnscaledTime))

} // namespace Kvd::Mvvm

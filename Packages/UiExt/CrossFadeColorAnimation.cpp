#include "Types/Describe.h"
#include "Ui/Graphic.h"

namespace Kvd::UiExt {

// Fades a graphic's tint to one of several colours, at an event of a clip. Not used by the game.
class CrossFadeColorAnimation final : public Component {
public:
    Handle<Graphic> _graphic;
    List<Color> _colors;
    float _duration = 0; // in seconds
    bool _ignoreTimeScale = false, _useAlpha = false;

    void Animator_DoCrossFadeColor(int32_t colorIndex) const {
        if (_graphic) _graphic->CrossFadeColor(_colors[colorIndex], _duration, _ignoreTimeScale, _useAlpha);
    }
};
DESCRIBE(CrossFadeColorAnimation, BASE(Component) FIELDS(_graphic, _colors, _duration, _ignoreTimeScale, _useAlpha)
                                      ACTIONS(Animator_DoCrossFadeColor))

} // namespace Kvd::UiExt

#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Ui/Button.h"
#include "Ui/ScrollRect.h"

namespace Kvd::UiExt {

// Lets two buttons fling a scroll view forwards and backwards. Not used by the game.
class ScrollRectMoveButton final : public Component {
public:
    Handle<ScrollRect> _scrollRect;
    Handle<Button> _moveButton1, _moveButton2; // either may be left out
    Vector2 _moveSpeed;                        // in units a second

private:
    void OnEnable() override {
        if (!_scrollRect) return;
        if (!_movementType) _movementType = _scrollRect->movementType;
        if (_moveButton1) _forwards = _moveButton1->clicked.Subscribe([this] { Move(_moveSpeed).Detach(); });
        if (_moveButton2) _backwards = _moveButton2->clicked.Subscribe([this] { Move(-_moveSpeed).Detach(); });
    }
    void OnDisable() override {
        _forwards.Dispose();
        _backwards.Dispose();
    }

    Async<> Move(Vector2 velocity) {
        const Vector2 position = _scrollRect->normalizedPosition();
        const auto isBeyond = [](float value) { return value < 0 || value > 1; };
        if ((_scrollRect->horizontal && isBeyond(position.x)) || (_scrollRect->vertical && isBeyond(position.y))) {
            _scrollRect->movementType = MovementType::Clamped; // which pulls the content back at once
            co_await Application::Get().EndOfFrame(WhileActive());
            co_await Application::Get().NextFrame(WhileActive());
        }
        _scrollRect->movementType = *_movementType;
        _scrollRect->velocity = velocity;
    }

    std::optional<MovementType> _movementType;
    Disposable _forwards, _backwards;
};
DESCRIBE(ScrollRectMoveButton, BASE(Component) FIELDS(_scrollRect, _moveButton1, _moveButton2, _moveSpeed))

} // namespace Kvd::UiExt

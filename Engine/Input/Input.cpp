#include "Input/Input.h"

#include "Types/Exception.h"

namespace Engine {

namespace {

Input* current = nullptr;

} // namespace

Input::Input() {
    if (current) throw InvalidOperationException("There is an input already.");
    current = this;
}

Input::~Input() { current = nullptr; }

Input& Input::Get() {
    if (!current) throw InvalidOperationException("There is no input.");
    return *current;
}

void Input::mouseCaptured(bool isCaptured) {
    if (std::exchange(_isMouseCaptured, isCaptured) == isCaptured) return;
    _nextMouseDelta = {};
    if (isCaptured) _events.push_back({Event::Cancel, Mouse});
}

String Input::GetCap(Key letter) const {
    const size_t index = static_cast<size_t>(letter) - static_cast<size_t>(Key::A);
    return index < _caps.size() ? _caps[index] : String(std::string(1, static_cast<char>(letter)));
}

void Input::KeyDown(Key key, Key typed) {
    const bool isRepeated = Find(_held, key);
    _held.set(static_cast<size_t>(key));
    _nextTyped.push_back({typed, {}, Find(_held, Key::Shift), Find(_held, Key::Control), isRepeated});
    if (isRepeated) return;
    // Several presses within a frame count as one. After a long frame, the others would hit what has only just
    // appeared.
    const auto isOf = [id = static_cast<int32_t>(key)](Event::Kind kind) {
        return [id, kind](const Event& event) { return event.kind == kind && event.id == id; };
    };
    const auto press = std::ranges::find_if(_events, isOf(Event::KeyDown));
    const auto release = std::find_if(press, _events.end(), isOf(Event::KeyUp));
    if (release == _events.end())
        _events.push_back({Event::KeyDown, static_cast<int32_t>(key)});
    else
        _events.erase(release);
}

void Input::KeyUp(Key key) {
    _held.reset(static_cast<size_t>(key));
    _events.push_back({Event::KeyUp, static_cast<int32_t>(key)});
}

void Input::ReleaseAll() {
    const auto cancel = [this](int32_t fingerId) { _events.push_back({Event::Cancel, fingerId}); };
    for (const Touch& touch : _touches) cancel(touch.fingerId);
    for (size_t i = 0, count = _events.size(); i < count; i++)
        if (_events[i].kind == Event::Down) cancel(_events[i].id);
    for (size_t key = 0; key < _held.size(); key++)
        if (_held[key]) KeyUp(static_cast<Key>(key));
}

void Input::Update(float seconds) {
    std::erase_if(_touches, [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
    for (Touch& touch : _touches) touch = {touch.fingerId, TouchPhase::Stationary, touch.position};
    _changed.reset();
    _typed = std::exchange(_nextTyped, {});
    _scrolled = std::exchange(_nextScrolled, {});
    _isMouseResting &= _nextMouseDelta == Vector2();
    _mouseDelta = std::exchange(_nextMouseDelta, {}) * float(_isMouseCaptured);

    for (const Event& event : std::exchange(_events, {})) {
        const auto isSame = [&](const Event& other) {
            return other.id == event.id && (other.kind < Event::KeyDown) == (event.kind < Event::KeyDown);
        };
        const bool mustWait = std::any_of(_events.begin(), _events.end(), isSame);
        if (mustWait || !Apply(event)) _events.push_back(event);
    }
    for (Touch& touch : _touches) touch.deltaTime = seconds;

    if (std::ranges::any_of(_touches, [](const Touch& touch) { return touch.fingerId != Mouse; }))
        _isPlayedByTouch = _isMouseResting = true;
    else if (!_typed.empty() || _mouseDelta != Vector2() || !_touches.empty())
        _isPlayedByTouch = false;
}

bool Input::Apply(const Event& event) {
    if (event.kind < Event::KeyDown) return ApplyTouch(event);
    const bool isDown = event.kind == Event::KeyDown;
    if (_down[event.id] == isDown) return true;
    if (_changed[event.id]) return false;
    _down[event.id] = isDown;
    _changed.set(event.id);
    return true;
}

bool Input::ApplyTouch(const Event& event) {
    const auto touch =
        std::find_if(_touches.begin(), _touches.end(), [&](auto& other) { return other.fingerId == event.id; });
    const bool isThere = touch != _touches.end(), isEnd = event.kind == Event::Up || event.kind == Event::Cancel;
    if (isThere && touch->phase == TouchPhase::Ended && event.kind == Event::Down) return false;
    // A press is reported where it was, even if the finger has moved on within the same frame.
    if (isThere && touch->phase == TouchPhase::Began) return false;

    if (event.id == Mouse && !isEnd && _isMouseCaptured) return true;
    if (event.id == Mouse && !isEnd) _mousePosition = event.position;
    if (!isThere) {
        const auto isDown = [](const Touch& other) { return other.phase != TouchPhase::Ended; };
        if (event.kind == Event::Down && (multiTouchEnabled || std::ranges::none_of(_touches, isDown)))
            _touches.push_back({event.id, TouchPhase::Began, event.position});
    } else if (isEnd && touch->phase != TouchPhase::Ended) {
        touch->phase = TouchPhase::Ended;
        touch->isCancelled = event.kind == Event::Cancel;
    } else if (touch->phase != TouchPhase::Ended) {
        if (touch->phase == TouchPhase::Stationary) touch->phase = TouchPhase::Moved;
        if (touch->phase == TouchPhase::Moved) touch->deltaPosition += event.position - touch->position;
        touch->position = event.position;
    }
    return true;
}

} // namespace Engine

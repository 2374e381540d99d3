#pragma once
#include "Streams/CompositeDisposable.h"
#include "Ui/Canvas.h"
#include "Ui/EventSystem.h"
#include "Ui/Layout.h"

namespace Engine {

// Updates all canvases: it dispatches input at the start of a frame, and runs layout and builds meshes at its
// end. Only one instance exists at a time; create it after the application and the input.
class Ui {
public:
    Ui();
    ~Ui();

    // Returns the instance, or nullptr.
    static Ui* Current();

    // Returns the draw calls of all canvases that can be seen, in order.
    const std::vector<CanvasDraw>& Draws() const { return _draws; }

    // Returns how much of what is behind all canvases can be seen everywhere, from 0 to 1.
    float Clearness() const { return _clearness; }

    // Returns the topmost raycast target at this screen pixel, or nullptr.
    Graphic* HitTest(Vector2 point) const;

    LayoutQueue layout;
    EventSystem events;

private:
    friend class Canvas;

    void TakeInput();
    void Update();
    void Forget(Canvas& canvas);

    std::vector<Canvas*> _canvases; // the active canvases
    std::vector<Canvas*> _sorted;   // the canvases with their own sorting order, sorted
    std::vector<CanvasDraw> _draws;
    float _clearness = 1;
    CompositeDisposable _phases;
};

} // namespace Engine

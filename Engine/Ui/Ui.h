#pragma once
#include "Streams/CompositeDisposable.h"
#include "Ui/Canvas.h"
#include "Ui/EventSystem.h"
#include "Ui/Layout.h"

namespace Engine {

// Keeps the canvases of the running program up to date: input reaches them at the start of a frame, layout and drawing
// follow at its end. There is one at a time, made after the application and the input.
class Ui {
public:
    Ui();
    ~Ui();

    // nullptr when there is none.
    static Ui* Current();

    // What to draw now, in this order.
    const std::vector<CanvasDraw>& Draws() const { return _draws; }

    // The topmost graphic that catches pointers at this pixel of the screen, or nullptr.
    Graphic* HitTest(Vector2 point) const;

    LayoutQueue layout;
    EventSystem events;

private:
    friend class Canvas;

    void TakeInput();
    void Update();
    void Forget(Canvas& canvas);

    std::vector<Canvas*> _canvases; // all that are active
    std::vector<Canvas*> _sorted;   // those that are drawn on their own, in this order
    std::vector<CanvasDraw> _draws;
    CompositeDisposable _phases;
};

} // namespace Engine

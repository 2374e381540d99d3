#include "Crashlytics/FrameWatch.h"

#include "Scene/Application.h"
#include "Tasks/SignalStack.h"

namespace Kvd::Vitals {

FrameWatch::FrameWatch(std::function<void(double seconds)> check) : _check(std::move(check)) {
    Application& application = Application::Get();
    _frames = application.Frames().Subscribe([this] { _lastFrame = Clock::now(); });
    _focus = application.focused.Subscribe([this](bool isFocused) {
        _lastFrame = Clock::now(); // time without the focus doesn't count
        _isFocused = isFocused;
    });
    _thread = std::jthread([this](std::stop_token end) { Run(std::move(end)); });
}

void FrameWatch::Run(std::stop_token end) {
    AddSignalStack();
    std::unique_lock lock(_mutex);
    while (!_ended.wait_for(lock, end, std::chrono::milliseconds(500), [&] { return end.stop_requested(); }))
        _check(_isFocused ? std::chrono::duration<double>(Clock::now() - _lastFrame.load()).count() : 0);
}

} // namespace Kvd::Vitals

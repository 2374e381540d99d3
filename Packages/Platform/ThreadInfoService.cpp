#include "Platform/ThreadInfoService.h"

#include "Scene/Application.h"

namespace Kvd::Features::ThreadInfo::Runtime {

namespace {

char description[1 << 12];

String NameOf(const String& adNetwork) { return adNetwork.IsNull() ? "Unknown" : adNetwork; }

} // namespace

const char* ThreadInfoService::Description() { return description; }

void ThreadInfoService::HandleAdShowStarted(const String& adNetwork) { Record("adStart=" + NameOf(adNetwork)); }

void ThreadInfoService::HandleAdShowEnded(const String& adNetwork) { Record("adEnd=" + NameOf(adNetwork)); }

void ThreadInfoService::Init() {
    Application::Get()
        .paused.Skip(1)
        .Subscribe([this](bool isPaused) {
        Record(String("paused = ") + (isPaused ? "True" : "False"));
    }).AddTo(*this);
}

void ThreadInfoService::Record(String action) {
    if (_actionQueueSize <= 0) return;
    _actions.Add(std::move(action));
    if (_actions.Count() > _actionQueueSize) _actions.RemoveAt(0);
    const String text = "Info: playerId:" + _playerId + "; [" + String::Join(",", _actions) + ",]";
    strncpy(description, text.CString(), sizeof description - 1);
}

} // namespace Kvd::Features::ThreadInfo::Runtime

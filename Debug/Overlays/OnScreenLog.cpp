#include "Overlays/OnScreenLog.h"

#include "Diagnostics/Logging.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"
#include "Ui/Label.h"
#include "Ui/ScrollRect.h"

#include <deque>

namespace Kvd::Diagnostics {

DESCRIBE(OnScreenLog, BASE(Component) FIELDS(window, openButton, autoScroll, line, maxMessageCount, debugColor,
                          infoColor, warningColor, errorColor, criticalColor) ACTIONS(Open, Close))

namespace {

constexpr const char* Group = "OnScreenLog";

struct RecordContainer {
    LogLevel level;
    String formattedString;
};

} // namespace

// Takes lines from any thread until the next frame shows them. While no frame does, the oldest are dropped.
class OnScreenLog::Buffer final : public ILogHandler {
public:
    void Handle(const LogRecord& record) override {
        const std::lock_guard lock(_mutex);
        _records.push_back({record.level, record.formattedMessage});
        if (_records.size() > MostRecords) _records.pop_front();
    }
    std::deque<RecordContainer> Take() {
        const std::lock_guard lock(_mutex);
        return std::exchange(_records, {});
    }

private:
    static constexpr size_t MostRecords = 1000;

    std::mutex _mutex;
    std::deque<RecordContainer> _records;
};

void OnScreenLog::Collect() {
    if (_logBuffer) return;
    _logBuffer = std::make_shared<Buffer>();
    Logging::SetLogHandler(Group, _logBuffer);
}

void OnScreenLog::OnDestroy() { Logging::SetLogHandler(Group, nullptr); }

void OnScreenLog::Visible(bool value) {
    if (value == Visible()) return;
    window->activeSelf(value);
    openButton->activeSelf(!value);
    OnVisibilityChanged.OnNext(value);
}

void OnScreenLog::Update() {
    auto& scroll = Object().RequireComponent<ScrollRect>();
    SceneObject& lines = scroll.content->Object();
    const std::deque<RecordContainer> records = _logBuffer->Take();
    const size_t count = std::min<size_t>(records.size(), std::max(maxMessageCount, 0));
    for (const auto& [level, text] : std::ranges::subrange(records.end() - count, records.end())) {
        // The oldest line becomes the newest.
        const auto shown = std::ssize(lines.Children());
        SceneObject& next = shown < maxMessageCount ? Instantiate(*line, &lines) : *lines.Children().front();
        next.siblingIndex(shown);
        auto& label = *next.GetComponent<Label>();
        label.text(text);
        label.color(ColorOf(level));
    }
    if (autoScroll->isOn()) scroll.normalizedPosition({0, 0});
}

const Color& OnScreenLog::ColorOf(LogLevel level) const {
    if (level < LogLevel::Info) return debugColor;
    if (level == LogLevel::Info) return infoColor;
    if (level == LogLevel::Warn) return warningColor;
    return level == LogLevel::Error ? errorColor : criticalColor;
}

} // namespace Kvd::Diagnostics

#pragma once
#include "ReferenceFactory/IUrlQueryMixer.h"
#include "Text/Format.h"
#include "Types/DateTime.h"

namespace Kvd::Meta::Fabrication {

// Appends the time, rounded down to a step, so that caches keep a file no longer than that.
class RoundedTimeStampQueryMixer final : public IUrlQueryMixer {
public:
    RoundedTimeStampQueryMixer(TimeSpan step, std::function<DateTime()> clock)
        : _step(step), _clock(std::move(clock)) {}

    String Mix(const String& url) const override {
        return Format(
            "{0}{1}{2}", url, url.Contains("?") ? "&" : "?", _clock().Ticks() / _step.Ticks() * _step.Ticks());
    }

private:
    TimeSpan _step;
    std::function<DateTime()> _clock;
};

// Not used by the game.
struct UrlQueryMixerDummy final : IUrlQueryMixer {
    String Mix(const String& url) const override { return url; }
};

} // namespace Kvd::Meta::Fabrication

#include "FrametimeAnalyzer/FrametimeAnalyzer.h"

#include "Diagnostics/Log.h"
#include "Json/JSONCodec.h"
#include "Net/Http.h"
#include "Types/Describe.h"

namespace Kvd::FrametimeAnalyzer {

namespace {

struct Sample {
    String buildTag, sessionIdentifier;
    List<float> frametimes; // in seconds
};
DESCRIBED(Sample)
DESCRIBE(Sample, FIELDS(buildTag, sessionIdentifier, frametimes))

Async<> Post(String url, Bytes body) {
    for (int32_t retries = FrametimeAnalyzer::retryNumber;; retries--) {
        String error;
        try {
            const HttpResponse response = co_await Http::Send(
                {.method = "POST", .url = url, .headers = {{"Content-Type", "application/json"}}, .body = body});
            if (response.status < 300) co_return;
            error = Format("{0} {1}", response.status, response.reason);
        } catch (const HttpException& failure) {
            error = failure.Message();
        }
        if (retries > 0) continue;
        LOG_AS(FrametimeAnalyzer, Warn, "A sample is lost: {0}", error);
        co_return;
    }
}

} // namespace

FrametimeAnalyzer::FrametimeAnalyzer(
    String buildTag, String sessionIdentifier, int32_t bufferLength, String url, bool autosend)
    : _buildTag(std::move(buildTag)), _sessionIdentifier(std::move(sessionIdentifier)), _url(std::move(url)),
      _filler(&Internal::FrametimeFiller::Create(bufferLength)) {
    if (!autosend) return;
    _overflow = _filler->onOverflow.Subscribe([this] {
        Send();
        BeginSample();
    });
}

void FrametimeAnalyzer::EndSample() {
    if (!_filler->isFilling()) return;
    _filler->EndSample();
    Send();
}

void FrametimeAnalyzer::Dispose() {
    _overflow.Dispose();
    if (_filler) _filler->Object().Destroy();
}

void FrametimeAnalyzer::Send() const {
    if (_url.IsNullOrEmpty() || _filler->frameCount() == 0) return;
    Sample sample{_buildTag, _sessionIdentifier};
    sample.frametimes.AddRange(_filler->GetSample());
    Post(_url, Bytes(JSON::JSONCodec().Encode(sample))).Detach();
}

} // namespace Kvd::FrametimeAnalyzer

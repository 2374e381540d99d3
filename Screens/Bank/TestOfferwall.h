#pragma once
#include "DI/OwnScope.h"
#include "OfferwallClient/Tapjoy.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::Bank {

// Stands in for the offerwall where its SDK is missing. It has one task, which the offline server credits once: then it
// is out of content. With a backend it never connects.
class TestOfferwall final : public KvdTapjoy::Tapjoy, public IDisposable {
public:
    static constexpr int32_t Credit = 25; // in units of the offerwall's reward

    explicit TestOfferwall(OwnScope scope) : _scope(scope) {}
    void Dispose() override;

    void Connect(const String& key) override;
    void RequestContent(const String&) override {
        if (_hasTask) OnContentReady.OnNext();
    }
    bool IsContentReady() const override { return _hasTask; }
    void ShowContent() override { Show().Detach(); }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Show();
    void CreditTask();

    const OwnScope _scope;
    bool _hasTask = false;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Features::Bank

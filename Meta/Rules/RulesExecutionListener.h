#pragma once
#include "Streams/CompositeDisposable.h"

namespace Kvd::Meta::Rules {

// Knows whether rules are in the middle of something that must happen at one moment. Meanwhile the time stands still.
class MetaRulesExecutionListener {
public:
    bool isInTransaction() const { return _isInTransaction; }

    // Until the result is disposed. Only one at a time.
    [[nodiscard]] Disposable BeginTransaction() {
        if (_isInTransaction) throw InvalidOperationException("Only one transaction is allowed at once");
        _isInTransaction = true;
        return Disposable([this] { _isInTransaction = false; });
    }

private:
    bool _isInTransaction = false;
};

using IRulesExecutionListener = MetaRulesExecutionListener;

} // namespace Kvd::Meta::Rules

using Kvd::Meta::Rules::IRulesExecutionListener;
using Kvd::Meta::Rules::MetaRulesExecutionListener;

#pragma once
#include "Streams/CompositeDisposable.h"

namespace Kvd::Meta::Rules {

// Tracks whether rules are inside a transaction, during which the clock is frozen.
class MetaRulesExecutionListener {
public:
    bool isInTransaction() const { return _isInTransaction; }

    // Begins a transaction that lasts until the result is disposed. They can't be nested.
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

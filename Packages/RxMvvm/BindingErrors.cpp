#include "RxMvvm/BindingErrors.h"

namespace Jub::RxMvvm {

Observable<std::exception_ptr> BindingErrors::suppressedErrors() const {
    return Observable<std::exception_ptr>::Create([shared = _shared](const Observer<std::exception_ptr>& observer) {
        Disposable forwarding =
            shared->errors.Subscribe([observer](const std::exception_ptr& error) { observer.OnNext(error); });
        shared->subscribers++;
        return Disposable([shared, forwarding = std::move(forwarding)]() mutable {
            shared->subscribers--;
            forwarding.Dispose();
        });
    });
}

bool BindingErrors::TrySuppress(const std::exception_ptr& error) const {
    if (!error) throw ArgumentNullException("exception");
    if (_shared->subscribers == 0) return false;
    _shared->errors.OnNext(error);
    return true;
}

} // namespace Jub::RxMvvm

#pragma once
#include "DI/OwnScope.h"
#include "Rules/Protocol/ApplyPromoCodeDto.h"
#include "Tasks/Async.h"

namespace Kvd::Features::PromoCode {

// The backend alone judges a code. What it grants arrives later, as a server notification.
class PromoCodeModel final {
public:
    explicit PromoCodeModel(OwnScope scope) : _scope(scope) {}

    Async<ApplyPromoCodeResult> ApplyPromoCode(String code);

private:
    const OwnScope _scope;
};

} // namespace Kvd::Features::PromoCode

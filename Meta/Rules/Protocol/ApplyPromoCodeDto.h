#pragma once
#include "Types/String.h"
#include "Types/Type.h"

namespace Kvd::Features::PromoCode {

enum class ApplyPromoCodeResult : int32_t { Invalid, Expired, OutOfStock, Success };
DESCRIBED(ApplyPromoCodeResult)

struct ApplyPromoCodeParametersDto {
    String promoCode;
};
DESCRIBED(ApplyPromoCodeParametersDto)

struct ApplyPromoCodeResponseDto {
    ApplyPromoCodeResult result{};
};
DESCRIBED(ApplyPromoCodeResponseDto)

} // namespace Kvd::Features::PromoCode

#include "Rules/Protocol/ApplyPromoCodeDto.h"

#include "Types/Describe.h"

namespace Kvd::Features::PromoCode {

DESCRIBE(ApplyPromoCodeResult, VALUES(Invalid, Expired, OutOfStock, Success))
DESCRIBE(ApplyPromoCodeParametersDto, FIELDS(promoCode))
DESCRIBE(ApplyPromoCodeResponseDto, FIELDS(result))

} // namespace Kvd::Features::PromoCode

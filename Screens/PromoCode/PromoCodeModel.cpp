/*
 * Sends a promo code to the server and returns its verdict, resolving the services it needs from
 * the scope on each call.
 */
#include "Screens/PromoCode/PromoCodeModel.h"

#include "Rules/Protocol/IServerProtocolTransport.h"
#include "Server/ServerNotifications/ServerNotifications.h"

namespace Kvd::Features::PromoCode {

Async<ApplyPromoCodeResult> PromoCodeModel::ApplyPromoCode(String code) {
    const auto notifications = _scope->Resolve<Kvd::ServerNotifications::Model::ServerNotifications>();
    const auto transport = _scope->Resolve<IServerProtocolTransport>();
    const ApplyPromoCodeParametersDto parameters{code};
    const auto response = co_await transport->Send<ApplyPromoCodeResponseDto>("aplyPromocode", parameters);
    // Reached after any answer, a refusal included, but not when Send throws.
    notifications->StartEscalatedTracking();
    co_return response.result;
}

} // namespace Kvd::Features::PromoCode

/*
 * Sends the login and account requests to the backend and turns its answers into the login flow's
 * own types. The login goes through the authenticator, which yields the player id and an answer
 * that is decoded here; the other requests go through the messenger. Failures of the login and
 * refusals to attach become LoginFlowException, while the two requests about removal let errors
 * through as they are.
 */
#include "LoginFlow/BKSAuthServerProtocol.h"

namespace Kvd::Meta::Protocol {

using namespace NewTransport;
using LoginFlow::LoginFlowException;
using FailureType = LoginFlowException::Type;

struct RequestAccountRemoveParameters {
    String olvaUDID;
};
DESCRIBED(RequestAccountRemoveParameters)
DESCRIBE(RequestAccountRemoveParameters, FIELDS(olvaUDID))

namespace {

using Answer = Map<String, String>;

// The type travels under its described name, not its number, so renaming an enumerator changes
// what the backend receives.
void AddLogin(List<HttpHeader>& headers, const AuthCredentials& credentials) {
    headers.Add({"login-id", credentials.socialId});
    headers.Add({"login-type", TypeOf<LoginFlow::CredentialsType>().NameOf(int64_t(credentials.credentialsType))});
}

} // namespace

Async<AuthData> BKSAuthServerProtocol::AuthenticateWithCredentials(AuthCredentials credentials) {
    List<HttpHeader> headers{{"locale", _device.locale}, {"platform", _device.platform},
        {"Olva-Application-Id", _device.appId}, {"device-id", _device.deviceId}};
    AddLogin(headers, credentials);
    try {
        const Login login = co_await _authenticator->Authenticate("auth", std::move(headers));
        if (login.playerId.IsNullOrEmpty()) throw InvalidDataException("The answer names no player.");
        auto answer = _json->Decode<LoginFlow::ServerProtocol::AuthResponse>(login.httpResponse.body);
        co_return AuthData{login.playerId, answer.sid, std::move(answer.restrictions)};
    } catch (const HttpException& error) {
        // A timeout keeps its own failure type, so that callers can tell it from an answer that
        // was an error. Both carry the original exception as their cause.
        if (error.kind == HttpException::Kind::Timeout)
            throw LoginFlowException(FailureType::AuthTimeout, "Can't get auth response", std::current_exception());
        throw LoginFlowException(FailureType::AuthError, "Server auth error", std::current_exception());
    } catch (const BKSResponseException&) {
        throw LoginFlowException(FailureType::AuthError, "Server auth error", std::current_exception());
    } catch (const Exception&) {
        // The text of this one may quote the answer.
        throw LoginFlowException(FailureType::AuthError, "Server auth error");
    }
}

Async<AttachCredentialsResult> BKSAuthServerProtocol::AttachCredentials(AuthCredentials credentials) {
    List<HttpHeader> headers;
    AddLogin(headers, credentials);
    try {
        // The answer comes back without a static type. The cast below holds only because Answer is
        // also the type passed to Send, so the two must change together.
        const OwnedValue answer =
            co_await _messenger->Send("attach-login", std::move(headers), nullptr, &TypeOf<Answer>);
        // A missing entry counts as a new attachment. Case is ignored: "True" gives
        // CredentialsAlreadyAttached, "false" gives Success.
        const String* attached = static_cast<const Answer*>(answer.get())->Find("Credential-Already-Attached");
        co_return attached && attached->ToLower() == "true" ? AttachCredentialsResult::CredentialsAlreadyAttached
                                                            : AttachCredentialsResult::Success;
    } catch (const BKSResponseException& refusal) {
        // Status 422 is a result that the caller can act on, not an error. Any other refusal, such
        // as 500, throws AttachLoginError.
        if (refusal.statusCode == 422) co_return AttachCredentialsResult::AnotherCredentialsAlreadyAttached;
        throw LoginFlowException(FailureType::AttachLoginError, "General attach-login error", std::current_exception());
    } catch (const HttpException& error) {
        // Other transport errors leave as plain HttpException, unlike in
        // AuthenticateWithCredentials, which wraps them.
        if (error.kind != HttpException::Kind::Timeout) throw;
        throw LoginFlowException(FailureType::AttachLoginTimout, "Can't get attach-login response");
    }
}

Async<> BKSAuthServerProtocol::RequestRemoveAccount() {
    // Only a null country is replaced by "unknown"; an empty one that is not null is sent
    // unchanged. The body repeats the device id that the login sends as a header.
    co_await _messenger->Send("gdpr-accept", {{"Country", _device.country.IsNull() ? "unknown" : _device.country}},
        RequestAccountRemoveParameters{_device.deviceId}, &TypeOf<Answer>);
}

Async<> BKSAuthServerProtocol::CancelRemoveAccountRequest(String restrictionId) {
    co_await _messenger->Send("gdpr-cancel", {{"Restriction-Id", restrictionId}}, nullptr, &TypeOf<Answer>);
}

} // namespace Kvd::Meta::Protocol

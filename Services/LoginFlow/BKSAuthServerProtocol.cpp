#include "LoginFlow/BKSAuthServerProtocol.h"

#include "Files/Digest.h"
#include "Json/Converters.h"
#include "Json/JSONCodec.h"
#include "Text/ToText.h"

namespace Kvd::Meta::Protocol {

using namespace NewTransport;
using LoginFlow::LoginFlowException;
using FailureType = LoginFlowException::Type;

struct RequestAccountRemoveParameters {
    String olvaUDID;
};
DESCRIBED(RequestAccountRemoveParameters)
DESCRIBE(RequestAccountRemoveParameters, FIELDS(olvaUDID))

struct ABTestingResolveParameters {
    List<Map<String, String>> parameters;
};
DESCRIBED(ABTestingResolveParameters)
DESCRIBE(ABTestingResolveParameters, FIELDS(parameters))

namespace {

using Answer = Map<String, String>;

// Changes with whatever is to be downloaded.
String VersionOf(const Answer& abTesting) {
    Md5 digest;
    for (const char* content :
        {"resourceMap_ios", "resourceMap_win", "resourceMap_android", "localization_binary", "reference_binary"}) {
        const String* address = abTesting.Find(content);
        if (!address) throw HttpException(HttpException::Kind::Decoding, String("The answer lacks ") + content + ".");
        digest.Add(*address);
    }
    return digest.Finish();
}

String TypeNameOf(const AuthCredentials& credentials) {
    return TypeOf<LoginFlow::CredentialsType>().NameOf(int64_t(credentials.credentialsType));
}

void AddLogin(List<HttpHeader>& headers, const AuthCredentials& credentials) {
    headers.Add({"login-id", credentials.socialId});
    headers.Add({"login-type", TypeNameOf(credentials)});
}

} // namespace

Async<ABTestingResolveResponsePayload> BKSAuthServerProtocol::ABTestingResolve() {
    ABTestingResolveParameters known;
    known.parameters.Add({{"group", _preferences->GetText("ABTestingVariantName")}});
    Answer answer = co_await _transport->Send<Answer>("ABTestingResolve", std::move(known));
    const String version = VersionOf(answer);
    co_return ABTestingResolveResponsePayload{std::move(answer), version};
}

Async<AuthData> BKSAuthServerProtocol::AuthenticateWithCredentials(AuthCredentials credentials) {
    _crashlytics->SetKeyValue("AuthCredentialsType", TypeNameOf(credentials));
    List<HttpHeader> headers{{"locale", _device.locale}, {"platform", _device.platform},
        {"Olva-Application-Id", _device.appId}, {"device-id", _device.deviceId}};
    AddLogin(headers, credentials);
    try {
        const Login login = co_await _authenticator->Authenticate("auth", std::move(headers));
        if (login.playerId.IsNullOrEmpty()) throw InvalidDataException("The answer names no player.");
        // Restrictions tell more than the game needs.
        JSON::JSONCodec json({.converters = {std::make_shared<JSON::DateTimeUtcAsUnixTimeMillisecondsConverter>()},
            .ignoreUnknownIVars = true});
        auto answer = json.Decode<LoginFlow::ServerProtocol::AuthResponse>(login.httpResponse.body);
        co_return AuthData{login.playerId, answer.sid, std::move(answer.restrictions)};
    } catch (const HttpException& error) {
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
    _crashlytics->SetKeyValue("AttachCredentialsType", TypeNameOf(credentials));
    List<HttpHeader> headers;
    AddLogin(headers, credentials);
    try {
        const OwnedValue answer =
            co_await _messenger->Send("attach-login", std::move(headers), nullptr, &TypeOf<Answer>);
        const String* attached = static_cast<const Answer*>(answer.get())->Find("Credential-Already-Attached");
        const bool wasAttached = attached && attached->ToLower() == "true";
        _crashlytics->SetKeyValue("AttachCredentialsResult", wasAttached ? "CredentialsAlreadyAttached" : "Success");
        co_return wasAttached ? AttachCredentialsResult::CredentialsAlreadyAttached : AttachCredentialsResult::Success;
    } catch (const BKSResponseException& refusal) {
        _crashlytics->SetKeyValue("AttachCredentialsResultStatusCode", Engine::ToText(refusal.statusCode));
        if (refusal.statusCode == 422) co_return AttachCredentialsResult::AnotherCredentialsAlreadyAttached;
        throw LoginFlowException(FailureType::AttachLoginError, "General attach-login error", std::current_exception());
    } catch (const HttpException& error) {
        if (error.kind != HttpException::Kind::Timeout) throw;
        throw LoginFlowException(FailureType::AttachLoginTimout, "Can't get attach-login response");
    }
}

Async<> BKSAuthServerProtocol::RequestRemoveAccount() {
    co_await _messenger->Send("gdpr-accept", {{"Country", _device.country.IsNull() ? "unknown" : _device.country}},
        RequestAccountRemoveParameters{_device.deviceId}, &TypeOf<Answer>);
}

Async<> BKSAuthServerProtocol::CancelRemoveAccountRequest(String restrictionId) {
    co_await _messenger->Send("gdpr-cancel", {{"Restriction-Id", restrictionId}}, nullptr, &TypeOf<Answer>);
}

} // namespace Kvd::Meta::Protocol

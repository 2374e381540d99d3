#include "LoginFlow/Credentials.h"

#include "Diagnostics/Log.h"
#include "Files/Guid.h"
#include "LoginFlow/AccountFile.h"
#include "Scene/Application.h"
#include "Tasks/WhenAll.h"

namespace Kvd::LoginFlow {

CredentialsHistory::CredentialsHistory(std::shared_ptr<Preferences> preferences, std::shared_ptr<JSON::IJSON> json)
    : _preferences(std::move(preferences)), _json(std::move(json)) {
    const String text = _preferences->GetText(Key);
    if (text.IsNullOrEmpty()) return;
    try {
        _credentialsList = _json->Decode<List<AuthCredentials>>(text);
    } catch (const Exception&) {
        // Without what may stand in it.
        LOG(Error, "The history of logins can't be read, a new one begins.");
        _preferences->SetText(String(Key) + "Damaged", text);
        _preferences->Delete(Key);
        _preferences->Save();
    }
}

std::optional<AuthCredentials> CredentialsHistory::GetLastUsed() const {
    if (_credentialsList.IsEmpty()) return {};
    return _credentialsList.Last();
}

void CredentialsHistory::Add(AuthCredentials credentials) {
    _credentialsList.RemoveIf([&](const auto& old) { return old.credentialsType == credentials.credentialsType; });
    _credentialsList.Add(std::move(credentials));
    _preferences->SetText(Key, _json->Encode(_credentialsList));
    _preferences->Save();
}

Async<std::optional<AuthCredentials>> DeviceIdCredentialsSource::Get() {
    AccountFile copy; // without this id, the player can't get back into his account
    if (_preferences->GetText(AccountFile::DeviceIdKey).IsNullOrEmpty()) {
        const String kept = copy.GetText(AccountFile::DeviceIdKey);
        _preferences->SetText(AccountFile::DeviceIdKey, kept.IsNullOrEmpty() ? NewGuid() : kept);
        _preferences->Save();
    }
    const String id = _preferences->GetText(AccountFile::DeviceIdKey);
    copy.SetText(AccountFile::DeviceIdKey, id);
    copy.TrySave();
    co_return AuthCredentials{id, CredentialsType::DeviceId};
}

Async<std::optional<AuthCredentials>> PlatformCredentialsSource::Get() {
    if (!_running || _running->IsCompleted())
        _running = _type == CredentialsType::GameCenter ? SignInForAWhile() : _signIn();
    const Async<String> running = *_running;
    const String id = co_await running;
    if (id.IsNullOrEmpty()) co_return std::nullopt;
    Remember(true);
    co_return AuthCredentials{id, _type};
}

Async<String> PlatformCredentialsSource::SignInForAWhile() {
    CancellationSource stop;
    const auto giveUp = [](CancellationToken token) -> Async<String> {
        Application& application = Application::Get();
        for (double secondsLeft = 10; secondsLeft > 0;) {
            co_await application.NextFrame(token);
            if (application.focused.value() && !application.paused.value())
                secondsLeft -= application.GetTime().unscaledDelta;
        }
        co_return String();
    };
    const std::vector<Async<String>> either{_signIn(), giveUp(stop.Token())};
    const int32_t first = co_await WhenAny(either);
    stop.Cancel();
    co_return co_await either[first];
}

void PlatformCredentialsSource::Remember(bool isLoggedIn) const {
    _preferences->SetInt(Key(), isLoggedIn);
    _preferences->Save();
}

} // namespace Kvd::LoginFlow

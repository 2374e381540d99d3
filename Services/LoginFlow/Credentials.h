#pragma once
#include "Files/Preferences.h"
#include "Json/JSONCodec.h"
#include "LoginFlow/LoginRecords.h"
#include "Tasks/Async.h"

namespace Kvd::LoginFlow {

// The credentials that have worked on this device, the last used last; one of each type.
class CredentialsHistory {
public:
    // A history that can't be read is kept under another key, and a new one begins.
    CredentialsHistory(std::shared_ptr<Preferences> preferences, std::shared_ptr<JSON::IJSON> json);

    std::optional<AuthCredentials> GetLastUsed() const;
    void Add(AuthCredentials credentials);

    static constexpr std::string_view Key = "CredentialsHistory";

private:
    std::shared_ptr<Preferences> _preferences;
    std::shared_ptr<JSON::IJSON> _json;
    List<AuthCredentials> _credentialsList;
};

// Where credentials of one type come from.
class ICredentialsSource {
public:
    virtual ~ICredentialsSource() = default;

    virtual CredentialsType GetCredentialsType() const = 0;
    // Returns the player's credentials; none when the player could not be recognised.
    virtual Async<std::optional<AuthCredentials>> Get() = 0;
};

// A random id that this device was given when it first played.
class DeviceIdCredentialsSource final : public ICredentialsSource {
public:
    explicit DeviceIdCredentialsSource(std::shared_ptr<Preferences> preferences)
        : _preferences(std::move(preferences)) {}

    CredentialsType GetCredentialsType() const override { return CredentialsType::DeviceId; }
    Async<std::optional<AuthCredentials>> Get() override;

private:
    std::shared_ptr<Preferences> _preferences;
};

// The account that the player has with the maker of his device. It remembers whether he was logged in.
class PlatformCredentialsSource final : public ICredentialsSource {
public:
    // Gives the platform's id of the player, or none when he refuses.
    using SignIn = std::function<Async<String>()>;

    PlatformCredentialsSource(CredentialsType type, SignIn signIn, std::shared_ptr<Preferences> preferences)
        : _type(type), _signIn(std::move(signIn)), _preferences(std::move(preferences)) {}

    CredentialsType GetCredentialsType() const override { return _type; }
    // Calls during a sign-in share its result. Where the player can ignore the question, it ends after ten seconds in
    // which he looks at the game.
    Async<std::optional<AuthCredentials>> Get() override;

    bool IsLoggedIn() const { return _preferences->GetInt(Key()) == 1; }
    // Logs out of this game only.
    void LogOut() { Remember(false); }

private:
    const char* Key() const {
        return _type == CredentialsType::GooglePlay ? "GooglePlayLoggedIn" : "GamecenterLoggedIn";
    }
    void Remember(bool isLoggedIn) const;
    Async<String> SignInForAWhile();

    CredentialsType _type;
    SignIn _signIn;
    std::shared_ptr<Preferences> _preferences;
    std::optional<Async<String>> _running;
};

} // namespace Kvd::LoginFlow

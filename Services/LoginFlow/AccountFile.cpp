#include "LoginFlow/AccountFile.h"

#include "Diagnostics/Log.h"
#include "Environment/PlayerInfoHolder.h"
#include "Files/Folders.h"
#include "LoginFlow/Credentials.h"
#include "Server/OfflineServer/OfflinePlayerIdStorage.h"

namespace Kvd::LoginFlow {

String AccountFile::Path() { return Folders::Current().data + "/account"; }

void AccountFile::TrySave() {
    try {
        Save();
    } catch (const IOException& error) {
        LOG(Warn, "The account can't be kept beside the saves: {0}", error.Message());
    }
}

bool FollowCopiedSaves(const std::shared_ptr<Preferences>& settings) {
    const String own = settings->GetText(AccountFile::DeviceIdKey);
    if (own.IsNullOrEmpty()) return false; // new settings follow the saves anyway
    const String kept = AccountFile().GetText(AccountFile::DeviceIdKey);
    const bool areCopied = !kept.IsNullOrEmpty() && kept != own;
    if (areCopied)
        for (const std::string_view key :
            {AccountFile::DeviceIdKey, AccountFile::MigratedKey, CredentialsHistory::Key, IPlayerInfoHolder::Key})
            settings->Delete(key);
    const bool isOtherGame = OfflinePlayerIdStorage(settings).FollowSaves(areCopied);
    if (areCopied) settings->Save();
    return areCopied || isOtherGame;
}

} // namespace Kvd::LoginFlow

#include "LoginFlow/AccountFile.h"

#include "Diagnostics/Log.h"
#include "Files/Folders.h"

namespace Kvd::LoginFlow {

String AccountFile::Path() { return Folders::Current().data + "/account"; }

void AccountFile::TrySave() {
    try {
        Save();
    } catch (const IOException& error) {
        LOG(Warn, "The account can't be kept beside the saves: {0}", error.Message());
    }
}

} // namespace Kvd::LoginFlow

#include "Saves/Cryptographer.h"

#include "Files/AtomicFile.h"
#include "Files/Files.h"
#include "Files/Folders.h"

namespace Kvd::Features::Cryptography::Utils {

constexpr size_t KeySize = 32;

Cryptographer::Cryptographer(const String& keyPath) {
    // A damaged key would lock the game for good. Saves that need it are put aside when they are loaded.
    if (Files::Exists(keyPath) && Files::Size(keyPath) != KeySize) Files::KeepAside(keyPath);
    if (!Files::Exists(keyPath)) {
        // Another program may make it at this moment.
        AtomicFile file(keyPath);
        if (!Files::Exists(keyPath)) {
            file.Write(RandomBytes(KeySize));
            file.Commit();
        }
    }
    _key = Files::Read(keyPath, KeySize);
    if (_key.size() != KeySize) throw InvalidDataException("The key of the saves in " + keyPath + " is damaged.");
}

std::shared_ptr<const Cryptographer> Cryptographer::OfInstallation() {
    return std::make_shared<Cryptographer>(Folders::Current().data + "/offlineGameState.key");
}

} // namespace Kvd::Features::Cryptography::Utils

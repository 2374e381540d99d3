#include "Services/Cryptographer.h"

#include "Files/AtomicFile.h"
#include "Files/Files.h"

namespace Kvd::Features::Cryptography::Utils {

constexpr size_t KeySize = 32;

Cryptographer::Cryptographer(const String& keyPath) {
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

} // namespace Kvd::Features::Cryptography::Utils

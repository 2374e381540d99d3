#pragma once
#include "Files/Cipher.h"
#include "Types/String.h"

namespace Kvd::Features::Cryptography::Utils {

// Encrypts what the device keeps of the player. The key is the 32 bytes of a file that only the user can read; where
// there is none, a new one is made. With that file, the saves can be read on another device.
class Cryptographer {
public:
    explicit Cryptographer(const String& keyPath);
    // Returns the cryptographer with the key of this installation, which lies in the data folder.
    static std::shared_ptr<const Cryptographer> OfInstallation();

    Bytes Encrypt(std::string_view bytes) const { return Engine::Encrypt(bytes, _key); }
    Bytes Decrypt(std::string_view bytes) const { return Engine::Decrypt(bytes, _key); }

private:
    Bytes _key;
};

} // namespace Kvd::Features::Cryptography::Utils

using Kvd::Features::Cryptography::Utils::Cryptographer;

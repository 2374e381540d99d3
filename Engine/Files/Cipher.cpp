#include "Files/Cipher.h"

#include "Types/Exception.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

namespace Engine {

namespace {

constexpr size_t KeySize = 32, BlockSize = 16;

Bytes Run(bool encrypt, std::string_view bytes, std::string_view key, std::string_view vector) {
    if (key.size() != KeySize) throw ArgumentException("The key must have 32 bytes.", "key");
    if (bytes.size() > INT32_MAX - BlockSize) throw ArgumentOutOfRangeException("bytes");
    const auto asUnsigned = [](const char* data) { return reinterpret_cast<const uint8_t*>(data); };
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Bytes result(bytes.size() + BlockSize, 0);
    uint8_t* out = reinterpret_cast<uint8_t*>(result.data());
    int size = 0, last = 0;
    if (!EVP_CipherInit_ex(
            context.get(), EVP_aes_256_cbc(), nullptr, asUnsigned(key.data()), asUnsigned(vector.data()), encrypt) ||
        !EVP_CipherUpdate(context.get(), out, &size, asUnsigned(bytes.data()), bytes.size()) ||
        !EVP_CipherFinal_ex(context.get(), out + size, &last))
        throw InvalidDataException("The data is damaged or was encrypted with another key.");
    result.resize(size + last);
    return result;
}

} // namespace

Bytes RandomBytes(size_t count) {
    Bytes bytes(count, 0);
    if (RAND_bytes_ex(nullptr, reinterpret_cast<uint8_t*>(bytes.data()), count, 0) != 1)
        throw IOException("The system gives no random bytes.");
    return bytes;
}

Bytes Encrypt(std::string_view bytes, std::string_view key) {
    const Bytes vector = RandomBytes(BlockSize);
    return vector + Run(true, bytes, key, vector);
}

Bytes Decrypt(std::string_view bytes, std::string_view key) {
    if (bytes.size() < BlockSize) throw InvalidDataException("Cannot read aes.IV");
    return Run(false, bytes.substr(BlockSize), key, bytes.substr(0, BlockSize));
}

} // namespace Engine

#include "Files/Digest.h"

#include "Files/Encoding.h"
#include "Types/Exception.h"

#include <openssl/evp.h>
#include <zlib.h>

namespace Engine {

namespace {

void Begin(EVP_MD_CTX* context) {
    if (!EVP_DigestInit_ex(context, EVP_md5(), nullptr)) throw NotSupportedException("This system has no MD5.");
}

} // namespace

Md5::Md5() : _context(EVP_MD_CTX_new(), EVP_MD_CTX_free) { Begin(_context.get()); }

void Md5::Add(std::string_view bytes) { EVP_DigestUpdate(_context.get(), bytes.data(), bytes.size()); }

String Md5::Finish() {
    std::array<char, 16> digest;
    EVP_DigestFinal_ex(_context.get(), reinterpret_cast<uint8_t*>(digest.data()), nullptr);
    Begin(_context.get());
    return ToHex({digest.data(), digest.size()});
}

String Md5::Of(std::string_view bytes) {
    Md5 md5;
    md5.Add(bytes);
    return md5.Finish();
}

uint32_t Crc32(std::string_view bytes, uint32_t before) {
    // Given a null pointer, crc32_z would start anew.
    return bytes.empty() ? before : crc32_z(before, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
}

} // namespace Engine

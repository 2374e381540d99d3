/*
 * Compares MD5 and inflating with OpenSSL and zlib on the same 8 MiB of made-up records, and gives
 * the time per kilobyte.
 */
#include "Benchmarks/Support/Compare.h"
#include "Files/Deflate.h"
#include "Files/Digest.h"

#include <openssl/evp.h>
#include <zlib.h>

namespace {

// Numbers and words, like static data.
Bytes Data(size_t size) {
    Bytes data;
    // Whole records are added until the size is reached or passed; resize then cuts the last one.
    for (uint32_t i = 0; data.size() < size; i++) data += "record" + std::to_string(HashNumber(i) % 10000) + '\0';
    data.resize(size);
    return data;
}

} // namespace

BENCH(ground, AtomicFiles) {
    const Bytes data = Data(8 << 20), packed = Deflate(data);
    Bench::Compare("MD5: a kilobyte", 1.1, data.size() / 1024, [&] { Bench::Keep(Md5::Of(data)); }, [&] {
        uint8_t digest[16];
        EVP_Digest(data.data(), data.size(), digest, nullptr, EVP_md5(), nullptr);
        Bench::Keep(digest);
    });
    Bench::Compare(
        "Inflate: a kilobyte", 1.1, data.size() / 1024, [&] { Bench::Keep(Inflate(packed, data.size())); }, [&] {
        Bytes result(data.size(), 0);
        z_stream stream{};
        // Negative window bits mean raw deflate, without a zlib header or checksum. The output has
        // its full size already, so one call with Z_FINISH is enough.
        inflateInit2(&stream, -MAX_WBITS);
        stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
        stream.avail_in = packed.size();
        stream.next_out = reinterpret_cast<Bytef*>(result.data());
        stream.avail_out = result.size();
        inflate(&stream, Z_FINISH);
        inflateEnd(&stream);
        Bench::Keep(result);
    });
}

#pragma once
#include "Types/String.h"

struct evp_md_ctx_st;

namespace Engine {

// MD5, for naming files, addresses and versions by their content. It is not secure.
class Md5 {
public:
    Md5();

    void Add(std::string_view bytes);

    // Returns the digest as 32 lower-case hexadecimal digits, and resets.
    String Finish();

    static String Of(std::string_view bytes);

private:
    std::unique_ptr<evp_md_ctx_st, void (*)(evp_md_ctx_st*)> _context;
};

// The checksum of ZIP and Ethernet. To go on after a first part, give the checksum of that part.
uint32_t Crc32(std::string_view bytes, uint32_t before = 0);

} // namespace Engine

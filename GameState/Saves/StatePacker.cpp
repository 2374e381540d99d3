#include "Saves/StatePacker.h"

#include "Files/Deflate.h"
#include "Files/Encoding.h"

namespace Kvd::Features::StatePacking::Utils {

constexpr size_t LargestText = 64 << 20;

String StatePacker::PackText(std::string_view json) const { return ToBase64(_cryptographer->Encrypt(Deflate(json))); }

Bytes StatePacker::UnpackText(const String& packed) const {
    return Inflate(_cryptographer->Decrypt(FromBase64(packed)), LargestText);
}

} // namespace Kvd::Features::StatePacking::Utils

#include "Rules/Numbers/PortableHash.h"

#include "Types/Utf8.h"

namespace Kvd::Meta {

int64_t PortableHash::CalculateHash(const String& text) {
    int64_t hash = 5381;
    for (const char16_t unit : Utf8::ToUtf16(text)) hash = hash * 33 + unit;
    return hash < 0 ? -hash : hash;
}

} // namespace Kvd::Meta

#include "Files/Guid.h"

#include "Files/Cipher.h"
#include "Files/Encoding.h"

namespace Engine {

String NewGuid() {
    std::string text(ToHex(RandomBytes(16)).View());
    for (const size_t dash : {8, 13, 18, 23}) text.insert(dash, 1, '-');
    return text;
}

} // namespace Engine

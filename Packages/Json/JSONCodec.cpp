#include "Json/JSONCodec.h"

#include "Json/Reader.h"
#include "Json/Writer.h"

namespace Kvd::JSON {

std::string JSONCodec::Encode(const Type& type, const void* value) {
    _text.Clear();
    Writer(_plans, _text).Write(type, value);
    return _text.Text();
}

void JSONCodec::Decode(std::string_view text, const Type& type, void* to) {
    if (!text.data()) throw ArgumentNullException("str");
    Reader(_plans, text).ReadAll(type, to);
}

} // namespace Kvd::JSON

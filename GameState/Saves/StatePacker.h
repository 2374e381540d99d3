#pragma once
#include "Json/JSONCodec.h"
#include "Saves/Cryptographer.h"

namespace Kvd::Features::StatePacking::Utils {

// Packs any described value, such as an unfinished run, into a short text that reveals nothing of it.
class StatePacker {
public:
    StatePacker(std::shared_ptr<JSON::IJSON> json, std::shared_ptr<const Cryptographer> cryptographer)
        : _json(std::move(json)), _cryptographer(std::move(cryptographer)) {}

    template<class T> String Pack(const T& value) const { return PackText(_json->Encode(value)); }
    // An error when the text is damaged or comes from another device.
    template<class T> T Unpack(const String& packed) const { return _json->Decode<T>(UnpackText(packed)); }

private:
    String PackText(std::string_view json) const;
    Bytes UnpackText(const String& packed) const;

    std::shared_ptr<JSON::IJSON> _json;
    std::shared_ptr<const Cryptographer> _cryptographer;
};

} // namespace Kvd::Features::StatePacking::Utils

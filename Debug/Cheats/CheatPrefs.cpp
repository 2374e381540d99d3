#include "Cheats/CheatPrefs.h"

#include "Diagnostics/Log.h"
#include "Files/Encoding.h"

namespace Kvd::Cheats {

static_assert(std::endian::native == std::endian::little);

void CheatPrefs::SetIntArray(const String& key, std::vector<int32_t> values) {
    values.insert(values.begin(), int32_t(values.size()));
    SetValue(key, ToBase64({reinterpret_cast<const char*>(values.data()), values.size() * sizeof(int32_t)}));
}

std::vector<int32_t> CheatPrefs::GetIntArray(const String& key) const {
    if (!HasKey(key)) return {};
    try {
        const Bytes bytes = FromBase64(GetValue(key, ""));
        std::vector<int32_t> values(bytes.size() / sizeof(int32_t));
        std::copy_n(bytes.data(), values.size() * sizeof(int32_t), reinterpret_cast<char*>(values.data()));
        if (values.empty() || values[0] < 0 || values[0] >= std::ssize(values))
            throw FormatException("The count does not fit the length.");
        return {values.begin() + 1, values.begin() + 1 + values[0]};
    } catch (const FormatException& error) {
        LOG(Error, "The preference cheats.{0} is damaged: {1}", key, error.Message());
        return {};
    }
}

} // namespace Kvd::Cheats

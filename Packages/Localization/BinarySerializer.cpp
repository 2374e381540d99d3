#include "Localization/BinarySerializer.h"

#include "Files/Deflate.h"
#include "Types/Describe.h"

namespace Kvd::Localization {

DESCRIBE(LocalizationEntry, FIELDS(id, value))
DESCRIBE(LocalizationData, FIELDS(entries))

namespace BinarySerializer {

namespace {

constexpr uint32_t MapMark = 0x4B424C4D, DataMark = 0x4B424C44;
constexpr size_t SmallestFile = 8;

// A small file could otherwise take all memory and minutes. The texts of the game are about 120 kB a locale.
constexpr size_t LargestSet = 8 << 20;
constexpr int32_t MostLocales = 200, MostTexts = 100'000;

class Reader {
public:
    Reader(std::string_view file, uint32_t mark, const char* message) {
        if (file.size() < SmallestFile) throw InvalidDataException(message);
        _bytes = Inflate(file, LargestSet);
        _left = _bytes;
        if (_left.size() < sizeof(mark) || ReadNumber<uint32_t>() != mark) throw InvalidDataException(message);
    }

    template<class T, class F> List<T> ReadItems(int32_t most, F readItem) {
        const auto count = ReadNumber<int32_t>();
        if (count < 0) throw InvalidDataException("A set of texts has a negative count.");
        if (count > most) throw InvalidDataException("A set of texts has too many items.");
        List<T> items;
        for (int32_t i = 0; i < count; i++) items.Add(readItem());
        return items;
    }

    String ReadText() {
        uint64_t size = 0;
        for (int shift = 0;; shift += 7) {
            const auto part = ReadNumber<uint8_t>();
            size |= uint64_t(part & 0x7F) << shift;
            if (part < 0x80) break;
            if (shift == 28) throw InvalidDataException("The size of a text is no number.");
        }
        return Take(size);
    }

private:
    std::string_view Take(size_t size) {
        if (size > _left.size()) throw InvalidDataException("A set of texts is cut.");
        const std::string_view taken = _left.substr(0, size);
        _left.remove_prefix(size);
        return taken;
    }
    template<class T> T ReadNumber() {
        T number;
        memcpy(&number, Take(sizeof(T)).data(), sizeof(T));
        return number;
    }

    Bytes _bytes;
    std::string_view _left;
};

template<class T> void AppendNumber(Bytes& bytes, T number) {
    bytes.append(reinterpret_cast<const char*>(&number), sizeof(T));
}

void AppendTexts(Bytes& bytes, std::initializer_list<std::string_view> texts) {
    for (const std::string_view text : texts) {
        size_t size = text.size();
        for (; size >= 0x80; size >>= 7) bytes.push_back(char(size | 0x80));
        bytes.push_back(char(size));
        bytes += text;
    }
}

Bytes Begin(uint32_t mark, int32_t count) {
    Bytes bytes;
    AppendNumber(bytes, mark);
    AppendNumber(bytes, count);
    return bytes;
}

} // namespace

LocaleMap LoadLocaleMap(std::string_view file) {
    Reader reader(file, MapMark, "Stream data does not contain binary locale map.");
    return {reader.ReadItems<LocaleFilePair>(MostLocales,
        [&] { return LocaleFilePair{{reader.ReadText(), reader.ReadText(), reader.ReadText()}, reader.ReadText()}; })};
}

LocalizationData LoadLocalizationData(std::string_view file) {
    Reader reader(file, DataMark, "Stream data does not contain binary localization data container.");
    return {reader.ReadItems<LocalizationEntry>(
        MostTexts, [&] { return LocalizationEntry{reader.ReadText(), reader.ReadText()}; })};
}

Bytes Save(const LocaleMap& map) {
    Bytes bytes = Begin(MapMark, map.localeMap.Count());
    for (const auto& [locale, file] : map.localeMap)
        AppendTexts(bytes, {locale.language, locale.script, locale.region, file});
    return Deflate(bytes);
}

Bytes Save(const LocalizationData& data) {
    Bytes bytes = Begin(DataMark, data.entries.Count());
    for (const auto& [id, value] : data.entries) AppendTexts(bytes, {id, value});
    return Deflate(bytes);
}

} // namespace BinarySerializer
} // namespace Kvd::Localization

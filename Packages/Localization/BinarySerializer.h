#pragma once
#include "Localization/Locale.h"
#include "Types/Bytes.h"

namespace Kvd::Localization {

struct LocalizationEntry {
    String id, value;
};
DESCRIBED(LocalizationEntry)

// The texts of one locale.
struct LocalizationData {
    List<LocalizationEntry> entries;
};
DESCRIBED(LocalizationData)

// Sets of texts as they are sent around: DEFLATE data of a four-letter mark, a count, and texts that have their sizes
// in front. Files may come from anywhere: whatever is wrong with one is an InvalidDataException.
namespace BinarySerializer {

LocaleMap LoadLocaleMap(std::string_view file);
LocalizationData LoadLocalizationData(std::string_view file);
Bytes Save(const LocaleMap& map);
Bytes Save(const LocalizationData& data);

} // namespace BinarySerializer
} // namespace Kvd::Localization

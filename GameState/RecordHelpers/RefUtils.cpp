#include "RecordHelpers/RefUtils.h"

namespace Utils::RefUtils {

static const String& Choose(CharacterSizeType size, const String& small, const String& common, const String& large) {
    return size == CharacterSizeType::Large ? large : size == CharacterSizeType::Small ? small : common;
}

const String& GetVfxPathByCharacterSizeName(
    const SizeDependablePresentationRef& presentationRef, CharacterSizeType sizeType) {
    return Choose(sizeType, presentationRef.prefabSmall, presentationRef.prefabCommon, presentationRef.prefabLarge);
}

const String& GetJustAppliedVfxPathByCharacterSizeName(
    const SizeDependablePresentationRef& presentationRef, CharacterSizeType sizeType) {
    return Choose(sizeType, presentationRef.justAppliedPrefabSmall, presentationRef.justAppliedPrefabCommon,
        presentationRef.justAppliedPrefabLarge);
}

bool IsSkinAvailableForMap(const List<String>& mapTags, const String& skinTag) {
    return mapTags.IsEmpty() || skinTag.IsNullOrEmpty() || mapTags.Contains(skinTag);
}

} // namespace Utils::RefUtils

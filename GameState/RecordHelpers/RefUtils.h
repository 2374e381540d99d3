#pragma once
#include "Records/Bots.h"
#include "Records/Presentation.h"

namespace Utils::RefUtils {

using Portable::Reference::Gameplay::SizeDependablePresentationRef;

// The effect for a character of this size, and the one for the moment when it begins.
const String& GetVfxPathByCharacterSizeName(
    const SizeDependablePresentationRef& presentationRef, CharacterSizeType sizeType);
const String& GetJustAppliedVfxPathByCharacterSizeName(
    const SizeDependablePresentationRef& presentationRef, CharacterSizeType sizeType);

// Whether bots come in a skin with this tag, on a map with these.
bool IsSkinAvailableForMap(const List<String>& mapTags, const String& skinTag);

} // namespace Utils::RefUtils

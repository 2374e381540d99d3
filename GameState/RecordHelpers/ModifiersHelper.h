#pragma once
#include "Records/Modifiers.h"

namespace Common::ModifiersHelper {

using Portable::Reference::Modifiers::ModifierRef;
using Modifiers = List<Ref<ModifierRef>>;

// Puts parameters of modifiers into a description: "{0.buffParam1}" is one of the first modifier, as "{curMods.0.…}"
// is, too; "{oldMods.0.buffParam1:F1}" is what it was before an upgrade, with one decimal. A faulty description stays
// as it is and is logged.
String GenerateDescription(
    const String& description, const Modifiers& curModifiers, const Modifiers& oldModifiers = nullptr);

// An absent text when there are not that many.
String GetVFX(const List<String>& vfxNames, int32_t index);

} // namespace Common::ModifiersHelper

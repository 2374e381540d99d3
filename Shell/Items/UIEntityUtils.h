#pragma once
#include "Records/Inventory.h"

// What items are called and look like, whatever class their records are of.
namespace UI::Meta::Utility::UIEntityUtils {

// Returns the name of the record; empty when it has none.
LocalizedStringId GetLidName(Ref<EntityRef> record);
LocalizedStringId GetDescription(Ref<EntityRef> record);
// The path of a sprite, absent when the record has none.
String GetIcon(Ref<EntityRef> record);

} // namespace UI::Meta::Utility::UIEntityUtils

namespace UIEntityUtils = UI::Meta::Utility::UIEntityUtils;

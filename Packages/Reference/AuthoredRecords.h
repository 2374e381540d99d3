#pragma once
#include "Reference/Blob.h"
#include "Text/Authored.h"

namespace Kvd::Reference {

// Reads the records that are written by hand, by their ids:
//
//     "weapon_rattler": { "@type": "WeaponRef", "ammoRef": "ammo_light", "damageRef": { "damage": 12 } }
//
// A link names its record, which may stand in any of the files. A record that nobody else links to can be written in
// the place of its link and is named after that: "weapon_rattler_damageRef". Rewards and prices are written as the map
// of their items. An error names file, line and record.
RecordMap ReadAuthoredRecords(std::span<const AuthoredFile> files);

} // namespace Kvd::Reference

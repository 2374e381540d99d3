#pragma once
#include "Reference/Blob.h"
#include "Text/Authored.h"

namespace Kvd::Reference {

// Reads the records that are written by hand, by their ids:
//
//     "mob_rat": { "@type": "BotRef", "skins": ["skin_grey"], "damageRef": { "damage": 12 } },
//     "mob_king": { "@type": "BotRef", "@like": "mob_rat", "isBoss": true }
//
// A link names its record, which may stand in any of the files. A record can also be written in the place of a link and
// is then named after that place: "mob_rat_damageRef", or "mob_rat_skins_2" in a list. Saves know records by their ids,
// so what may move and is saved needs a name of its own.
//
// "@like" takes over what is written for another record: its members, and of maps whose keys are an enumeration also
// the entries that are left out. It can stand in a record in the place of a link, too:
//
//     "mob_duke": { "@type": "BotRef", "damageRef": { "@like": "mob_rat_damageRef", "damage": 15 } }
//
// Records with "{}" in their names are made once for each name in the file's "@each", which replaces every "{}":
//
//     "@each": ["rat", "king"],
//     "trophy_{}": { "@type": "TrophyRef", "botRef": "mob_{}" }
RecordMap ReadAuthoredRecords(std::span<const AuthoredFile> files);

} // namespace Kvd::Reference

#pragma once
#include "Types/TextId.h"

namespace Kvd::Reference {

// Names a record. No two records have the same.
struct EntityRefId : TextId<EntityRefId> {
    using TextId::TextId;

    bool IsNull() const { return IsEmpty(); }

    static const EntityRefId Null;
};
inline const EntityRefId EntityRefId::Null{""};

} // namespace Kvd::Reference

namespace Kvd::Localization {

// Names a text that is shown in the player's language.
struct LocalizedStringId : TextId<LocalizedStringId> {
    using TextId::TextId;
    LocalizedStringId(String id) : TextId(std::move(id)) {}
    LocalizedStringId(const char* id) : TextId(id) {}

    static const LocalizedStringId None;
};
inline const LocalizedStringId LocalizedStringId::None;

} // namespace Kvd::Localization

namespace Kvd::Features::SoundManager::Reference {

struct SoundAssetId : TextId<SoundAssetId> {
    using TextId::TextId;
};

} // namespace Kvd::Features::SoundManager::Reference

namespace Kvd::Advertising::Rules {

// Names a place in the game where an advert can be shown.
struct AdPlacementName : TextId<AdPlacementName> {
    using TextId::TextId;

    const String& value() const { return id; }
};
inline String ToText(const AdPlacementName& name) { return "AdPlacementName:" + name.id; }

} // namespace Kvd::Advertising::Rules

// Ids are used in every namespace.
using Kvd::Advertising::Rules::AdPlacementName;
using Kvd::Features::SoundManager::Reference::SoundAssetId;
using Kvd::Localization::LocalizedStringId;
using Kvd::Reference::EntityRefId;

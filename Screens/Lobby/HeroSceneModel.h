/*
 * Describes a hero to be shown in the lobby behind one interface with two sources. One
 * implementation asks the rules anew at each call, so its answers follow the player's progress;
 * the other keeps what it took from a profile when it was made. The factory passes the shared meta
 * model and blend shapes to both and chooses between them by the type of its argument. Each call
 * makes a new object, so heroes have to be compared with Equals and not by pointer.
 */
#pragma once
#include "Equipment/EquipmentRules.h"
#include "Heroes/HeroesRules.h"
#include "PlayerProfile/PlayerProfileRules.h"
#include "Rules/MetaModel.h"
#include "Shell/BlendShapes/BlendShapesProvider.h"

namespace Kvd::Features::LandingScreenBackground {

using Gameplay::BlendShapes::Runtime::BlendShapesProvider;

// A hero in the lobby, and what he wears there.
struct IHeroSceneModel {
    virtual ~IHeroSceneModel() = default;

    virtual Ref<HeroRef> heroRef() const = 0;
    // Being false does not mean that the equipment list is empty: a profile's hero is not equipped
    // here, yet wears his items.
    virtual bool isEquipped() const = 0;
    virtual int32_t levelIndex() const = 0;
    // Leaves out items without a model for this hero, and the mask when the player hides it.
    virtual List<EquipmentInfo> GetEquipmentInfos() const = 0;
    virtual bool Equals(const IHeroSceneModel& other) const = 0;
};

// A hero of the local player, read live. Only the equipped hero wears equipment.
class HeroByIdSceneModel final : public IHeroSceneModel {
public:
    // The parameter is already moved from when the hero rules are fetched, so they are read
    // through the member. This works because _meta is declared before _heroes; swapping the two
    // declarations would read an unset pointer.
    HeroByIdSceneModel(HeroId id, std::shared_ptr<MetaModel> meta, std::shared_ptr<BlendShapesProvider> blendShapes)
        : _heroId(id), _meta(std::move(meta)), _heroes(_meta->rules.Get<HeroesRules>()),
          _blendShapesProvider(std::move(blendShapes)) {}

    Ref<HeroRef> heroRef() const override { return _heroes.GetHeroRef(_heroId); }
    bool isEquipped() const override { return _heroes.IsHeroEquipped(_heroId); }
    int32_t levelIndex() const override { return _heroes.GetLevelIndex(_heroId); }
    List<EquipmentInfo> GetEquipmentInfos() const override;
    bool Equals(const IHeroSceneModel& other) const override;

private:
    const HeroId _heroId;
    const std::shared_ptr<MetaModel> _meta;
    // A plain reference into the rules, while _meta beside it shares ownership of the model they
    // were taken from.
    const HeroesRules& _heroes;
    const std::shared_ptr<BlendShapesProvider> _blendShapesProvider;
};

// The hero of another player's profile.
class HeroByProfileDataSceneModel final : public IHeroSceneModel {
public:
    HeroByProfileDataSceneModel(const PlayerProfileData& profile, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<BlendShapesProvider> blendShapes);

    Ref<HeroRef> heroRef() const override { return _heroRef; }
    bool isEquipped() const override { return false; }
    int32_t levelIndex() const override { return _levelIndex; }
    List<EquipmentInfo> GetEquipmentInfos() const override;
    // Compares the hero and the items of the six slots.
    bool Equals(const IHeroSceneModel& other) const override;

private:
    const Ref<HeroRef> _heroRef;
    const int32_t _levelIndex;
    const bool _isMaskVisible;
    // Holds the references in the order of the profile's slots; an empty slot stays in its place
    // as null, which keeps the comparison by position meaningful.
    const std::array<Ref<EquipmentItemRef>, 6> _items;
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<BlendShapesProvider> _blendShapesProvider;
};

class HeroSceneModelFactory final {
public:
    HeroSceneModelFactory(std::shared_ptr<MetaModel> meta, std::shared_ptr<BlendShapesProvider> blendShapes)
        : _meta(std::move(meta)), _blendShapes(std::move(blendShapes)) {}

    std::shared_ptr<IHeroSceneModel> Create(HeroId id) const {
        return std::make_shared<HeroByIdSceneModel>(id, _meta, _blendShapes);
    }
    std::shared_ptr<IHeroSceneModel> Create(const PlayerProfileData& profile) const {
        return std::make_shared<HeroByProfileDataSceneModel>(profile, _meta, _blendShapes);
    }

private:
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<BlendShapesProvider> _blendShapes;
};

} // namespace Kvd::Features::LandingScreenBackground

using Kvd::Features::LandingScreenBackground::HeroSceneModelFactory;
using Kvd::Features::LandingScreenBackground::IHeroSceneModel;

#pragma once
#include "Records/Forward/Declare.h"

// Declarations for the campaign, its maps and its fights.

RECORD(Portable::Reference, AmbientSfxSetRef)
RECORD(Portable::Reference::Gameplay::Director, BaseScenarioRef)
RECORD(Portable::Reference, BotParamsByWaveRef)
RECORD(Kvd::Feature::Regions::Reference, CampaignActRef)
RECORD(Kvd::Feature::Regions::Reference, CampaignActRewardBoxRef)
RECORD(Kvd::Feature::Regions::Reference, CampaignFeatureConfigRef)
RECORD(Kvd::Feature::Regions::Reference, CampaignProgressInventoryRef)
RECORD(Kvd::Feature::Regions::Reference, CompleteRegionRewardRef)
RECORD(Portable::Reference::Gameplay, InteractiveObjectRef)
RECORD(Portable::Reference, MapRef)
RECORD(Portable::Reference::Gameplay, PrewarmAssetRef)
RECORD(Kvd::RegionPacks::Reference, RegionPackRarityRef)
RECORD(Kvd::RegionPacks::Reference, RegionPackRef)
RECORD(Kvd::Feature::Regions::Reference, RegionRef)
RECORD(Kvd::Feature::Regions::Reference, RegionRunRewardsRef)
RECORD(Portable::Reference, RoomRef)
RECORD(Portable::Reference::Gameplay::Director, ScenarioCommonConfigRef)
RECORD(Portable::Reference::Gameplay::Director, ScenarioRef)
RECORD(Portable::Reference::Gameplay::Director, SpawnRef)
RECORD(Portable::Reference::Gameplay::Director, TemplateScenarioRef)
RECORD(Portable::Reference::Gameplay::Director, WaveRef)

ENUMERATION(Portable::Reference, MapOptions)
ENUMERATION(Portable::Reference, RoomType)
ENUMERATION(Portable::Reference::Gameplay::Director, SpawnType)
ENUMERATION(Portable::Reference::Gameplay::Director, Visibility)
ENUMERATION(Portable::Reference::Gameplay::Director, WaveStartConditionOp)

enum class Direction : int32_t;
DESCRIBED(Direction)

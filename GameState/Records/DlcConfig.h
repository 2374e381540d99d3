#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Rooms.h"

enum class DlcWebClient : int32_t { AltHttp, WebRequest };

namespace Kvd::Features::DLC::Reference {

// How the game downloads its content.
struct DlcConfigRef : EntityRef {
    Ref<DlcGateRef> allContent;
    bool bundlesCheck = false;
    float connectionProblemCheckIntervalSec = 0; // seconds between two checks for a download that stands still
    float connectionProblemHintIntervalSec = 0;
    float connectionProblemThresholdSec = 0; // seconds of standing still after which a download has a problem
    int32_t connectionTimeoutSec = 0;
    int32_t downloadBytesThresholdConfirmation = 0;
    Ref<DlcGateRef> initial; // content that is loaded before the main menu
    String lidDownloadingStarted;
    Ref<DlcGateRef> localization;
    int32_t maxConnectionPerServerHighTear = 0; // connections to one server on fast devices
    int32_t maxConnectionPerServerLowTear = 0;
    int32_t maxConnectionPerServerMediumTear = 0;
    Ref<DlcGateRef> meta;                     // content of the main menu itself
    int32_t minimumRequiredDownloadSpeed = 0; // bytes per second; a download that isn't faster stands still
    int32_t minimumSpaceToInterrupt = 0;      // bytes free on the disk below which a download stops
    int32_t minimumSpaceToStart = 0;          // bytes that must be free on the disk for a download to begin
    String spriteAtlasRootPath;
    Ref<RegionRef> tutorialRegion; // not used
    DlcWebClient webClient{};
};

// Content that must be there before a screen or feature opens.
struct DlcGateRef : EntityRef {
    List<String> assets;
    Ref<ConditionRef> conditionRef;
    bool confirmationDialog = false; // the player is asked first
    List<String> sets;               // names of sets of assets
};

} // namespace Kvd::Features::DLC::Reference

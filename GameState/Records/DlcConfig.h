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
    float connectionProblemCheckIntervalSec = 0; // for a download that stands still
    float connectionProblemHintIntervalSec = 0;
    float connectionProblemThresholdSec = 0; // of standing still
    int32_t connectionTimeoutSec = 0;
    int32_t downloadBytesThresholdConfirmation = 0;
    Ref<DlcGateRef> initial; // before the main menu
    String lidDownloadingStarted;
    Ref<DlcGateRef> localization;
    int32_t maxConnectionPerServerHighTear = 0; // on fast devices
    int32_t maxConnectionPerServerLowTear = 0;
    int32_t maxConnectionPerServerMediumTear = 0;
    Ref<DlcGateRef> meta;                     // for the main menu itself
    int32_t minimumRequiredDownloadSpeed = 0; // anything slower counts as standing still
    int32_t minimumSpaceToInterrupt = 0;      // free on the disk
    int32_t minimumSpaceToStart = 0;          // free on the disk
    String spriteAtlasRootPath;
    Ref<RegionRef> tutorialRegion;
    DlcWebClient webClient{};
};

// Content that must be there before a screen or feature opens.
struct DlcGateRef : EntityRef {
    List<String> assets;
    Ref<ConditionRef> conditionRef;
    bool confirmationDialog = false; // the player is asked first
    List<String> sets;               // of assets
};

} // namespace Kvd::Features::DLC::Reference

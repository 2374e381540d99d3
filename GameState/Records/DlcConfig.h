#pragma once
#include "Records/Forward.h"

enum class DlcWebClient : int32_t { AltHttp, WebRequest };

namespace Kvd::Features::DLC::Reference {

struct DlcConfigRef : EntityRef {
    Ref<DlcGateRef> allContent;
    bool bundlesCheck = false;
    float connectionProblemCheckIntervalSec = 0;
    float connectionProblemHintIntervalSec = 0;
    float connectionProblemThresholdSec = 0;
    int32_t connectionTimeoutSec = 0;
    int32_t downloadBytesThresholdConfirmation = 0;
    Ref<DlcGateRef> initial;
    String lidDownloadingStarted;
    Ref<DlcGateRef> localization;
    int32_t maxConnectionPerServerHighTear = 0;
    int32_t maxConnectionPerServerLowTear = 0;
    int32_t maxConnectionPerServerMediumTear = 0;
    Ref<DlcGateRef> meta;
    int32_t minimumRequiredDownloadSpeed = 0;
    int32_t minimumSpaceToInterrupt = 0;
    int32_t minimumSpaceToStart = 0;
    String spriteAtlasRootPath;
    Ref<RegionRef> tutorialRegion;
    DlcWebClient webClient{};
};

struct DlcGateRef : EntityRef {
    List<String> assets;
    Ref<ConditionRef> conditionRef;
    bool confirmationDialog = false;
    List<String> sets;
};

} // namespace Kvd::Features::DLC::Reference

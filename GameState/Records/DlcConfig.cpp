/*
 * Describes the download settings and the gates that name the content needed.
 */
#include "Records/DlcConfig.h"

#include "Types/Describe.h"

// Stands outside the namespace because the enum is declared globally.
DESCRIBE(DlcWebClient, VALUES(AltHttp, WebRequest))

namespace Kvd::Features::DLC::Reference {

// The fields allContent, initial, localization and meta each point to a DlcGateRef, so one gate
// type serves all four stages.
DESCRIBE(DlcConfigRef,
    BASE(EntityRef)
        FIELDS(allContent, bundlesCheck, connectionProblemCheckIntervalSec, connectionProblemHintIntervalSec,
            connectionProblemThresholdSec, connectionTimeoutSec, downloadBytesThresholdConfirmation, initial,
            lidDownloadingStarted, localization, maxConnectionPerServerHighTear, maxConnectionPerServerLowTear,
            maxConnectionPerServerMediumTear, meta, minimumRequiredDownloadSpeed, minimumSpaceToInterrupt,
            minimumSpaceToStart, spriteAtlasRootPath, tutorialRegion, webClient))
DESCRIBE(DlcGateRef, BASE(EntityRef) FIELDS(assets, conditionRef, confirmationDialog, sets))

} // namespace Kvd::Features::DLC::Reference

#include "Rules/Protocol/StartSession.h"

namespace Portable::Datapackets {

DESCRIBE(DeviceData, FIELDS(analyticParam1, analyticParam2))
DESCRIBE(StartSessionParameters, FIELDS(locale, geoLocation, deviceName, partner, platform, analyticsId))
DESCRIBE(Region, FIELDS(name, pingHost))
DESCRIBE(StartSessionResponsePayload,
    BASE(Kvd::ServerProtocol::BaseResponseWithGameState) FIELDS(data, serverTime, bksBuildTag, plxBuildTag, regions))

} // namespace Portable::Datapackets

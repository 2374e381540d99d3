#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Store.h"
#include "Rules/Protocol/CompressedData.h"
#include "Rules/Protocol/Responses.h"

// The command "startSession" and its answer.
namespace Portable::Datapackets {

// Facts about the device, for analytics.
struct DeviceData {
    String analyticParam1, analyticParam2;
};
DESCRIBED(DeviceData)

struct StartSessionParameters {
    String locale, geoLocation, deviceName;
    Partner partner{};
    Platform platform{};
    Kvd::ServerProtocol::CompressedData<DeviceData> analyticsId;
};
DESCRIBED(StartSessionParameters)

struct Region {
    String name, pingHost;
};
DESCRIBED(Region)

// What the server says of itself.
struct ServerInfo {
    String bksBuildTag, plxBuildTag; // of its program and of that which runs matches
    List<Region> regions = nullptr;
};

struct StartSessionResponsePayload : Kvd::ServerProtocol::BaseResponseWithGameState, ServerInfo {
    std::shared_ptr<GameState> data;
    DateTime serverTime;
};
DESCRIBED(StartSessionResponsePayload)

} // namespace Portable::Datapackets

using Portable::Datapackets::StartSessionParameters;
using Portable::Datapackets::StartSessionResponsePayload;

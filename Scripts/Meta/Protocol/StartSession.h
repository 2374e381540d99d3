#pragma once
#include "Meta/Protocol/CompressedData.h"
#include "Meta/Protocol/Responses.h"

// The command "startSession" and its answer.
namespace Portable::Datapackets {

// For the analysts.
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

struct StartSessionResponsePayload : Kvd::ServerProtocol::BaseResponseWithGameState {
    std::shared_ptr<GameState> data;
    DateTime serverTime;
    String bksBuildTag, plxBuildTag; // of the server's program and of that which runs matches
    List<Region> regions = nullptr;
};
DESCRIBED(StartSessionResponsePayload)

} // namespace Portable::Datapackets

using Portable::Datapackets::StartSessionParameters;
using Portable::Datapackets::StartSessionResponsePayload;

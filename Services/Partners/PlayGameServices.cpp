#include "Partners/PlayGameServices.h"

#include "Streams/Tasks.h"

namespace Kvd {

void PlayGameServices::Init() {
    if (std::exchange(_isInitialized, true)) return;
    _sdk->Call(OLVA::Modules::PlayGames, "initializeSdk");
    _sdk->Call(OLVA::Modules::PlayGames, "setCallbacks",
        [signedIn = _signedIn](const String& method, const OLVA::NodeList& playerId) {
        signedIn.OnNext(method == "Success" ? playerId[0].Text() : String());
    });
}

Async<String> PlayGameServices::SignIn() {
    Init();
    _sdk->Call(OLVA::Modules::PlayGames, "signIn");
    return First(_signedIn);
}

int64_t NativeUtils::GetCurrentMemoryBytes() {
    if (!std::exchange(_isSampling, true)) _sdk->Call(OLVA::Modules::NativeUtils, "StartThread");
    return _sdk->Call(OLVA::Modules::NativeUtils, "GetPSS").Integer() * 1024;
}

} // namespace Kvd

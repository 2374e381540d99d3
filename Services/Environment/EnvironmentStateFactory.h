#pragma once
#include "Assets/IDownloadableFilesFactory.h"
#include "Environment/RuntimeGameProperties.h"
#include "Portable/ErrorCodeException.h"
#include "ReferenceFactory/IUrlQueryMixer.h"

namespace Kvd::Features::StartupEnvironmentState {

constexpr const char* EnvironmentConfig = "Environment.config";

struct LoadEnvironmentException : Ibo::ErrorCodeException {
    enum class Type : int32_t { Offline = 1, ConnectionError, ProtocolError, DataProcessingError, Timeout, Other = 99 };

    LoadEnvironmentException(Type type, String message)
        : ErrorCodeException(1, static_cast<int32_t>(type), std::move(message), nullptr), type(type) {}

    Type type;
};

// Obtains the environment state as the start-up content mode says. Unless that is Offline, a file "Environment.config"
// in the data folder is taken instead of the server's.
class EnvironmentStateFactory final : public std::enable_shared_from_this<EnvironmentStateFactory> {
public:
    EnvironmentStateFactory(std::shared_ptr<RuntimeGameProperties> properties,
        std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> files,
        std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> mixer)
        : _properties(std::move(properties)), _files(std::move(files)), _mixer(std::move(mixer)) {}

    // Makes the environment. A failed download throws LoadEnvironmentException in the Online mode, and in the Cached
    // mode as long as no game has begun on this device.
    Async<EnvironmentState> Create();

private:
    EnvironmentState BuiltIn() const;
    Async<EnvironmentState> Download();
    // Returns none when there is no copy that can be read.
    Async<std::optional<EnvironmentState>> ReadCached();

    std::shared_ptr<RuntimeGameProperties> _properties;
    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _files;
    std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> _mixer;
};
using IEnvironmentStateFactory = EnvironmentStateFactory;

} // namespace Kvd::Features::StartupEnvironmentState

using Kvd::Features::StartupEnvironmentState::IEnvironmentStateFactory;

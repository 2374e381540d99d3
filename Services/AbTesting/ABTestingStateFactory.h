#pragma once
#include "AbTesting/ABTestingHandler.h"
#include "Assets/IDownloadableFilesFactory.h"
#include "Environment/RuntimeGameProperties.h"
#include "ReferenceFactory/IUrlQueryMixer.h"

namespace Kvd::Features::AbTesting {

constexpr const char* ABTestingFileName = "ABTesting.xml";

// Finds the A/B-test document and returns the player's settings. With offline start-up content it reads the built-in
// document; otherwise it downloads one, and falls back to the cached copy and then to the built-in one.
class ABTestingStateFactory final : public std::enable_shared_from_this<ABTestingStateFactory> {
public:
    ABTestingStateFactory(std::shared_ptr<AbTestingStorage> storage, std::shared_ptr<RuntimeGameProperties> properties,
        std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> files,
        std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> mixer)
        : _storage(std::move(storage)), _properties(std::move(properties)), _files(std::move(files)),
          _mixer(std::move(mixer)) {}

    Async<Map<String, String>> Fetch(String playerId, DateTime stateCreationTime);

private:
    std::shared_ptr<AbTestingStorage> _storage;
    std::shared_ptr<RuntimeGameProperties> _properties;
    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _files;
    std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> _mixer;
};

} // namespace Kvd::Features::AbTesting

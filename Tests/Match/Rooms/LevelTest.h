#pragma once
#include "Files/Folders.h"
#include "Rooms/Level/LevelGenerator.h"
#include "Rooms/Level/RoomTheme.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

using namespace Kvd::Features::Gameplay::LevelGenerator;

// Reads the game's own templates and assets.
struct ContentAssets final : Kvd::Features::DLC::Providers::IAssetProvider {
    void* LoadAsset(const Type& type, const String& path) override {
        if (type != TypeOf<SceneObject>()) return Application::Get().GetAssets().Load(type, path);
        return const_cast<SceneObject*>(&Application::Get().GetTemplates().Get(path));
    }
};

// An application that generates levels from the game's tile sets.
struct GeneratedLevels {
    GeneratedLevels() { Folders::SetCurrent({"", "", "", Folders::FindContent()}); }

    // Runs frames until the task has ended, and returns its result.
    template<class T> decltype(auto) Finish(const Async<T>& task) {
        for (int32_t frame = 0; frame < 100'000 && !task.IsCompleted(); frame++) application.RunFrame(0.02);
        return task.Result();
    }

    void Use(const String& tileSet, const String& region = "LobbyBelow") {
        theme = application.LoadScene("Maps/" + region).Roots().front()->GetComponent<RoomTheme>();
        request.config = Finish(loader.LoadAsync<LevelGeneratorConfig>("Levels/" + tileSet, {}));
        data = LevelGeneratorData::Prepare(&loader, request.config, {});
        request.data = &Finish(*data);
        request.processAdditionalLevelObjects = [this](Handle<SceneObject> root, int32_t, CancellationToken token) {
            theme->Furnish(*root, mode);
            return application.NextFrame(token);
        };
    }

    GeneratedLevel Generate(int64_t seed) {
        request.gameplaySeed = seed;
        return Finish(LevelGenerator::Generate(request, {}));
    }

    Application application;
    Loader loader{std::make_shared<ContentAssets>()};
    std::optional<Async<LevelGeneratorData>> data;
    LevelRequest request;
    Handle<RoomTheme> theme;
    EnvironmentMode mode{};
};

// Returns the message of the error that the call throws.
template<class F> std::string ErrorOf(F call) {
    try {
        call();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "no error";
}

#pragma once
#include "Files/Folders.h"
#include "Input/Input.h"
#include "Scene/Instantiate.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace Tests {

// An application whose content is the game's shaders and what a test writes.
class ModelTest : public testing::Test {
protected:
    TempFolder content;
    Input input;
    Application application;
    List<String> errors;

    ModelTest() {
        Folders::SetCurrent({content.Path(), content.Path(), content.Path(), content.Path()});
        Files::CreateFolder(content / "Models");
        std::filesystem::create_symlink((Folders::FindContent() + "/Shaders").View(), (content / "Shaders").View());
        _handlerBefore =
            SetUnhandledErrorHandler([this](const std::exception_ptr& error) { errors.Add(ErrorText(error)); });
    }
    ~ModelTest() override { SetUnhandledErrorHandler(_handlerBefore); }

    void WriteModels(std::string_view text) { Files::Write(content / "Models/Test.model", text); }
    SceneObject& InstantiateText(std::string_view json) {
        Files::Write(content / "Thing.json", json);
        return Instantiate(application.GetTemplates().Get("Thing"));
    }
    static void ExpectAt(Vector3 actual, Vector3 expected) {
        EXPECT_LT(Distance(actual, expected), 2e-3f) << actual.x << " " << actual.y << " " << actual.z;
    }

private:
    UnhandledErrorHandler _handlerBefore;
};

} // namespace Tests

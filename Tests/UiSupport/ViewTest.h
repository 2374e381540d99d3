#pragma once
#include "Bindings/UIBindings.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Instantiate.h"
#include "Support/TempFolder.h"
#include "Text/Format.h"
#include "Text/ToText.h"
#include "UiSupport/UiTest.h"

namespace Kvd::Mvvm {

// Views as they are written, bound below an empty canvas.
struct ViewTest : UiTest {
    ViewTest() {
        Folders::SetCurrent({_folder.Path(), _folder.Path(), _folder.Path(), _folder.Path()});
        SetUnhandledErrorHandler([this](const std::exception_ptr& error) { errors.push_back(ErrorText(error)); });
    }
    ~ViewTest() override { SetUnhandledErrorHandler(nullptr); }

    void Write(const String& name, std::string_view json) { Files::Write(_folder / (name + ".json"), json); }
    SceneObject& Show(std::string_view json) {
        const String name = "View" + ToText(_views++);
        Write(name, json);
        return Instantiate(application.GetTemplates().Get(name), &screen);
    }

    // Uncaught errors.
    std::vector<String> errors;
    BindingContext context;

private:
    Tests::TempFolder _folder;
    int32_t _views = 0;
};

} // namespace Kvd::Mvvm

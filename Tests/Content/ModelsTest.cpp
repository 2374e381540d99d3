#include "Animation/AnimationClip.h"
#include "Files/Folders.h"
#include "Models/Model.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace {

TEST(ModelsTest, EveryPaletteModelAndClipCanBeRead) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    Application application;
    const auto loadAll = [&](std::string_view kind, const Type& type, const String& prefix) {
        const std::vector<String> names = BlockLibrary::Models().Names(kind);
        EXPECT_FALSE(names.empty());
        for (const String& name : names) EXPECT_NO_THROW(application.GetAssets().Load(type, prefix + name));
    };
    loadAll("palette", TypeOf<Palette>(), "");
    loadAll("model", TypeOf<Model>(), "");
    loadAll("clip", TypeOf<AnimationClip>(), "Clips/");
}

} // namespace

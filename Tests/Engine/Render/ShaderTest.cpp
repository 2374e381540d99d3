#include "Render/Shader.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

// More would share a program with others.
TEST(Shader, TakesNoMoreKeywordsThanDevicesCanTellApart) {
    const Tests::TempFolder folder;
    Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), folder.Path()});
    std::string keywords = "\"K0\"";
    for (int i = 1; i < Shader::MostKeywords; i++) keywords += ", \"K" + std::to_string(i) + "\"";
    Files::Write(folder / "Most.json", "{ \"keywords\": [" + keywords + "] }");
    Files::Write(folder / "TooMany.json", "{ \"keywords\": [" + keywords + ", \"More\"] }");
    EXPECT_EQ(Shader("Most").keywords.Count(), Shader::MostKeywords);
    EXPECT_THROW(Shader("TooMany"), FormatException);
}

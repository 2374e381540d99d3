#include "Files/Folders.h"
#include "Render/RawPicture.h"
#include "Render/Sprite.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace {

struct PictureTest : testing::Test {
    Tests::TempFolder folder;
    const String path = folder / "Some.png";
    const Picture picture{2, 2, {255, 0, 0, 255, 0, 255, 0, 128, 0, 0, 255, 0, 1, 2, 3, 255}};
};

// The error must name the file.
void ExpectRefused(const String& path, std::string_view bytes) {
    Files::Write(path, bytes);
    try {
        Picture::Load(path);
        ADD_FAILURE() << "read " << bytes.size() << " bytes";
    } catch (const InvalidDataException& error) {
        EXPECT_TRUE(error.Message().Contains(path)) << error.what();
    }
}

} // namespace

TEST_F(PictureTest, ReadsWhatItSaved) {
    picture.SavePng(path);
    const Picture read = Picture::Load(path);
    EXPECT_EQ(read.width, 2);
    EXPECT_EQ(read.pixels, picture.pixels);
}

TEST_F(PictureTest, RefusesDamagedFilesAndHugePromises) {
    picture.SavePng(path);
    const Bytes good = Files::Read(path);
    for (const size_t length : {0, 4, 20, 40}) ExpectRefused(path, good.substr(0, length));
    Bytes huge = good;
    huge[16] = 0x7F;
    ExpectRefused(path, huge);
    // A JPEG of 65535 pixels a side: its start, and the segment that says so.
    ExpectRefused(path, std::string_view("\xFF\xD8\xFF\xC0\0\x11\x08\xFF\xFF\xFF\xFF\x03", 12));
}

TEST_F(PictureTest, LoadsRawPicturesButNoDamagedOnes) {
    const RawPicture raw = RawPicture::Of(picture);
    raw.Save(path);
    EXPECT_EQ(RawPicture::Load(path).pixels, raw.pixels);
    const Bytes good = Files::Read(path);
    for (const Bytes& bad : {Bytes(), good.substr(0, 5), good.substr(0, good.size() - 1), good + "x",
             Bytes("\xFF\xFF\xFF\xFF") + good.substr(4)}) {
        Files::Write(path, bad);
        EXPECT_THROW(RawPicture::Load(path), Exception) << bad.size();
    }
}

TEST_F(PictureTest, ACheckPatternStandsInForABrokenOne) {
    Folders::SetCurrent({"", "", "", folder.Path()});
    Files::Write(folder / "Door.json", R"({ "texture": "Some", "border": [1, 2, 3, 4] })");
    Files::Write(path, "no picture");
    List<String> errors;
    const auto before =
        SetUnhandledErrorHandler([&](const std::exception_ptr& error) { errors.Add(ErrorText(error)); });
    Application application;
    const Sprite& sprite = application.GetAssets().Get<Sprite>("Door");
    SetUnhandledErrorHandler(before);
    EXPECT_EQ(sprite.rect.Size(), (Vector2{8, 8}));
    EXPECT_EQ(sprite.border, (Vector4{1, 2, 3, 4}));
    ASSERT_EQ(errors.Count(), 1);
    EXPECT_TRUE(errors[0].Contains(path));
}

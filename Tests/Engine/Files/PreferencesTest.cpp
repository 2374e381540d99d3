#include "Files/Preferences.h"

#include "Support/TempFolder.h"

#include <gtest/gtest.h>

class PreferencesTest : public testing::Test {
protected:
    const Tests::TempFolder folder;
    const String path = folder / "preferences";
};

TEST_F(PreferencesTest, KeepsEveryValueOfEachKind) {
    using namespace std::string_view_literals;
    const String odd = "a\\n\\\tb\n=\r\0c 😀"sv;
    {
        Preferences preferences(path);
        preferences.SetInt("lowest", INT32_MIN);
        preferences.SetFloat("float", 0.1f);
        preferences.SetFloat("endless", -INFINITY);
        preferences.SetText(odd, odd);
        preferences.SetText("absent", nullptr);
        preferences.SetInt("gone", 1);
        preferences.Delete("gone");
        preferences.Save();
    }
    const Preferences preferences(path);
    EXPECT_EQ(preferences.Damage(), nullptr);
    EXPECT_EQ(preferences.GetInt("lowest"), INT32_MIN);
    EXPECT_EQ(preferences.GetFloat("float"), 0.1f);
    EXPECT_EQ(preferences.GetFloat("endless"), -INFINITY);
    EXPECT_EQ(preferences.GetText(odd), odd);
    EXPECT_EQ(preferences.GetText("absent", "x"), "");
    EXPECT_FALSE(preferences.HasKey("gone"));
    EXPECT_EQ(preferences.GetInt("float", 7), 7) << "another kind gives the fallback";
    EXPECT_EQ(preferences.GetText("lowest", "x"), "x");
}

TEST_F(PreferencesTest, LetsTwoProgramsShareTheFile) {
    Preferences first(path);
    first.SetInt("both", 1);
    first.SetInt("old", 1);
    first.Save();
    Preferences second(path);
    second.SetInt("second", 2);
    second.Delete("old");
    first.SetInt("first", 1);
    first.SetInt("both", 3);
    first.Save();
    second.Save();
    const Preferences found(path);
    EXPECT_EQ(found.GetInt("first") * 100 + found.GetInt("second") * 10 + found.GetInt("both"), 123);
    EXPECT_FALSE(found.HasKey("old"));
    second.DeleteAll();
    second.SetInt("new", 1);
    second.Save();
    EXPECT_FALSE(Preferences(path).HasKey("first"));
    EXPECT_TRUE(Preferences(path).HasKey("new"));
    Files::Remove(path);
    first.SetInt("both", 4);
    first.Save();
    EXPECT_EQ(Preferences(path).GetInt("first"), 1) << "what one of them knows is not lost with the file";
}

TEST_F(PreferencesTest, KeepsADamagedFileAndWhatCanBeReadOfIt) {
    const std::string_view damaged[] = {"", "end", "int\ta\t1", "int\ta\t1end\n", "int\ta\tx\nend\n",
        "int\ta\t1 \nend\n", "int\ta\t9999999999\nend\n", "float\ta\t\nend\n", "text\ta\nend\n", "text\ta\t\\x\nend\n",
        "text\ta\t\\\nend\n", "bool\ta\t1\nend\n", "\nend\n"};
    for (const std::string_view line : damaged) {
        const std::string text = "int\tkept\t1\n" + std::string(line);
        Files::Write(path, text);
        Preferences preferences(path);
        EXPECT_NE(preferences.Damage(), nullptr) << text;
        EXPECT_EQ(preferences.GetInt("a", 5), 5);
        EXPECT_EQ(preferences.GetInt("kept"), 1) << text;
        preferences.Save();
        EXPECT_EQ(Files::Read(path), text) << "nothing to save, nothing to replace";
    }
    for (int i = 0; i < 2; i++) {
        Files::Write(path, "damaged\nint\tkept\t1\nend\n");
        Preferences preferences(path);
        preferences.SetInt("a", 1);
        preferences.Save();
    }
    EXPECT_EQ(Files::Read(path), "int\tkept\t1\nint\ta\t1\nend\n");
    EXPECT_EQ(folder.Names(), "preferences preferences.damaged preferences.damaged2");
    EXPECT_TRUE(Files::Read(folder / "preferences.damaged").starts_with("damaged"));
}

#include "Localization/Localization.h"

#include "Files/Deflate.h"
#include "Files/Folders.h"
#include "Localization/BinarySerializer.h"
#include "Localization/LocaleGetters.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

using namespace Kvd::Localization;

namespace {

LocaleMap MapOf(std::initializer_list<Locale> locales) {
    LocaleMap map;
    for (const Locale& locale : locales) map.localeMap.Add({locale, ToText(locale)});
    return map;
}

// A set of fetched files with these texts for English and German.
class LocalizationTest : public testing::Test {
protected:
    void Write(const String& name, const Bytes& bytes) { Files::Write(folder / (name + ".bytes"), bytes); }
    void WriteTexts(const String& name, const String& ok) {
        Write(name, BinarySerializer::Save(LocalizationData{{{"LID_OK", "?"}, {"LID_OK", ok}, {"LID_NOTHING", ""}}}));
    }
    LocalizationTest() {
        Write("LocaleMap", BinarySerializer::Save(LocaleMap{{{{"en", "*", "*"}, "en"}, {{"de", "", ""}, "de.bytes"}}}));
        WriteTexts("en", "OK");
        WriteTexts("de", "In Ordnung – schön");
    }

    Tests::TempFolder folder;
    std::shared_ptr<LocalizationSource> source = std::make_shared<FileSystemLocalizationSource>(folder / "LocaleMap");
};

} // namespace

TEST(LocaleTest, TheMostExactLocaleOfAMapIsUsed) {
    struct Case {
        LocaleMap map;
        Locale wanted;
        String found;
    };
    const Case cases[] = {
        {MapOf({{"en", "*", "*"}, {"en", "*", "US"}}), {"en", "", "US"}, "en-*_US"},
        {MapOf({{"*", "*", "*"}, {"en", "", ""}}), {"en", "", ""}, "en"},
        {MapOf({{"*", "*", "*"}, {"en", "", ""}}), {"pt", "", "BR"}, "*-*_*"},
        {MapOf({{"de", "*", "*"}}), {"en", "", "GB"}, nullptr},
        {MapOf({{"zh"}}), {"zh", "Hans", "CN"}, nullptr},
        {MapOf({{"EN"}}), {"en"}, nullptr},
        {MapOf({}), {"en"}, nullptr},
    };
    for (const Case& test : cases) {
        const LocaleFilePair* found = test.map.FindBestMatch(test.wanted);
        EXPECT_EQ(found ? found->file : String(), test.found) << ToText(test.wanted).View();
    }
}

TEST(LocaleTest, NamesOfTheEnvironmentAreUnderstood) {
    const std::pair<const char*, const char*> cases[] = {{"pt_BR.UTF-8", "pt_BR"}, {"fr", "fr"},
        {"de_DE@euro", "de_DE"}, {"sr_RS.UTF-8@latin", "sr-Latn_RS"}, {"zh_CN.UTF-8", "zh-Hans_CN"},
        {"zh_TW", "zh-Hant_TW"}, {"german", "de"}, {"C.UTF-8", ""}, {"POSIX", ""}, {"", ""}};
    for (const auto& [name, locale] : cases) EXPECT_EQ(ToText(LocaleGetters::ParseSystemName(name)), locale) << name;
}

TEST_F(LocalizationTest, TextsAreThoseOfTheLocale) {
    Localization texts({"en", "", "GB"}, source);
    EXPECT_EQ(texts.GetString("LID_OK"), "OK"); // the later of two
    EXPECT_EQ(texts.locale().region, "GB");
    EXPECT_EQ(source->selectedLocale().region, "*");

    int32_t changes = 0;
    const Disposable subscription = texts.stringsChanged().Subscribe([&] {
        changes++;
        EXPECT_EQ(texts.GetString("LID_OK"), "In Ordnung – schön");
        EXPECT_THROW(texts.SetSourceAndLocale({"en"}, source), SettingSourceAndLocaleException);
    });
    texts.SetSourceAndLocale({"de"}, source);
    EXPECT_EQ(changes, 1);

    EXPECT_THROW(texts.SetSourceAndLocale({"fr"}, source), FailedToFindFileForLocale);
    EXPECT_EQ(texts.locale().language, "de");
    EXPECT_EQ(source->selectedResourceFile(), "de.bytes");
}

TEST_F(LocalizationTest, TheGameComesWithTexts) {
    Folders::SetCurrent({.data = folder.Path(), .content = Folders::FindContent()});
    const Localization texts({"fr", "", "FR"}, std::make_shared<ResourcesLocalizationSource>("LocaleMap"));
    EXPECT_EQ(texts.GetString("LID_OK"), "OK");
    EXPECT_THROW(
        Localization({"fr"}, std::make_shared<ResourcesLocalizationSource>("No")), FailedToLoadLocaleMapException);
}

TEST_F(LocalizationTest, ScreensShowTheIdOfAMissingText) {
    const Localization texts({"en"}, source);
    EXPECT_EQ(texts.GetStringSafe("LID_X"), "LID_X");
    EXPECT_EQ(texts.GetStringSafe("LID_X", "?"), "?");
    EXPECT_EQ(texts.GetStringSafe("LID_NOTHING"), "");
    EXPECT_EQ(texts.GetStringSafe(LocalizedStringId::None), "Null Localize ID");
    EXPECT_EQ(texts.GetStringOrEmpty(LocalizedStringId::None), "");
    try {
        texts.GetString("LID_X");
        FAIL();
    } catch (const LocalizationEntryNotFoundException& error) {
        EXPECT_STREQ(error.what(), "Entry with id :LID_X cannot be found for locale en");
    }
}

TEST_F(LocalizationTest, DamagedFilesAreAnError) {
    const Bytes good = BinarySerializer::Save(LocalizationData{{{"LID_OK", "OK"}}});
    const Bytes whole = Inflate(good, 1000);
    std::vector<Bytes> files = {"", good.substr(0, 7), good.substr(0, good.size() - 1),
        BinarySerializer::Save(LocaleMap()), Deflate(whole.substr(0, 4) + "\xFF\xFF\xFF\x7F" + whole.substr(8)),
        Deflate(whole.substr(0, 4) + "\xFF\xFF\xFF\xFF"), Deflate(whole.substr(0, 8) + "\xFF\xFF\xFF\xFF\xFF\x01"),
        Deflate(whole.substr(0, 4) + Bytes("\0\0\x10\0", 4) + Bytes(2 << 20, 0))}; // a million empty texts
    for (size_t size = 0; size < whole.size(); size++) files.push_back(Deflate(whole.substr(0, size)));
    for (const Bytes& file : files) {
        EXPECT_THROW(BinarySerializer::LoadLocalizationData(file), InvalidDataException);
        Write("en", file);
        EXPECT_THROW(Localization({"en"}, source), FailedToLoadLocalizationContainerException);
    }
    Write("LocaleMap", BinarySerializer::Save(LocaleMap{{{{"en"}, "../en"}}}));
    EXPECT_THROW(Localization({"en"}, std::make_shared<FileSystemLocalizationSource>(folder / "LocaleMap")),
        FailedToLoadLocalizationContainerException);
}

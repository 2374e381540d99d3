#include "Files/Brotli.h"
#include "Files/Cipher.h"
#include "Files/Deflate.h"
#include "Files/Digest.h"
#include "Files/Encoding.h"
#include "Files/Preferences.h"
#include "Files/Xml.h"
#include "Files/Zip.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

#include <random>

namespace {

constexpr size_t Limit = 1 << 20;
const Bytes Key = FromHex("000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f");

// Something to compress, with all bytes in it.
Bytes Sample(size_t size) {
    Bytes bytes;
    for (size_t i = 0; bytes.size() < size; i++) bytes += static_cast<char>(i * i >> 5);
    return bytes;
}

struct Codec {
    const char* name;
    std::function<Bytes(std::string_view)> write;
    std::function<Bytes(std::string_view)> read;
    // What other programs make of "hello hello hello".
    const char* foreign;
};

const Codec Codecs[] = {
    {"deflate", [](auto bytes) { return Deflate(bytes); }, [](auto bytes) { return Inflate(bytes, Limit); },
        "cb48cdc9c957c8409000"},
    {"zlib", [](auto bytes) { return Deflate(bytes, Wrapping::Zlib); },
        [](auto bytes) { return Inflate(bytes, Limit, Wrapping::Zlib); }, "789ccb48cdc9c957c84090003a2e067d"},
    {"gzip", [](auto bytes) { return Deflate(bytes, Wrapping::Gzip); },
        [](auto bytes) { return Inflate(bytes, Limit, Wrapping::Gzip); },
        "1f8b0800000000000203cb48cdc9c957c84090008088f9e511000000"},
    {"brotli", CompressBrotli, [](auto bytes) { return DecompressBrotli(bytes, Limit); },
        "1b1000f88d946ede445586966c206f014f1c601c"},
    {"cipher", [](auto bytes) { return Encrypt(bytes, Key); }, [](auto bytes) { return Decrypt(bytes, Key); },
        "f0f1f2f3f4f5f6f7f8f9fafbfcfdfeff8222ce9407b38b48f1ddf478e4edcf5be900c27c9fb59b11b56b757f115015ad"},
    {"base64", [](auto bytes) { return Bytes(ToBase64(bytes)); }, FromBase64,
        "61475673624738676147567362473867614756736247383d"},
    {"hex", [](auto bytes) { return Bytes(ToHex(bytes)); }, FromHex,
        "36383635366336633666323036383635366336633666323036383635366336633666"},
};

} // namespace

TEST(Codecs, ReadWhatTheyAndOthersWrite) {
    for (const auto& [name, write, read, foreign] : Codecs) {
        for (const size_t size : {0, 1, 2, 3, 1000, 100000}) EXPECT_EQ(read(write(Sample(size))), Sample(size)) << name;
        EXPECT_EQ(read(FromHex(foreign)), "hello hello hello") << name;
    }
}

TEST(Codecs, GiveNoMoreThanTheLimit) {
    const Bytes sample = Sample(20000);
    const std::function<void(size_t)> reads[] = {
        [&](size_t limit) { Inflate(Deflate(sample), limit); },
        [&](size_t limit) { DecompressBrotli(CompressBrotli(sample), limit); },
        [&](size_t limit) { ReadZip(WriteZip({{"a", sample.substr(0, 5000)}, {"b", sample.substr(5000)}}), limit); },
    };
    for (const auto& read : reads) {
        EXPECT_NO_THROW(read(sample.size()));
        EXPECT_THROW(read(sample.size() - 1), InvalidDataException);
        EXPECT_THROW(read(0), InvalidDataException);
    }
}

TEST(Codecs, AnswerDamageWithAnError) {
    const Bytes sample = Sample(300), zip = WriteZip({{"a/b", sample}, {"c", ""}});
    const Bytes xml = "<?xml version='1.0'?><a b='&lt;&#x1F600;'>t<!-- c --><d><![CDATA[e]]></d>&amp;</a>";
    const Tests::TempFolder folder;
    const auto readPreferences = [&](std::string_view text) {
        Files::Write(folder / "preferences", text);
        if (Preferences(folder / "preferences").Damage() != nullptr) throw InvalidDataException();
    };
    struct Reader {
        const char* name;
        Bytes sample;
        std::function<void(std::string_view)> read;
        bool seesCuts;
    };
    std::vector<Reader> readers = {
        {"zip", zip, [](auto bytes) { ReadZip(bytes, Limit); }, true},
        {"xml", xml, [](auto text) { XmlElement::Parse(text).Select("//d")[0].Text(); }, true},
        {"preferences", "int\ta\t1\ntext\tb\t\\n\nend\n", readPreferences, true},
    };
    for (const Codec& codec : Codecs)
        readers.push_back({codec.name, codec.write(sample), codec.read, &codec < &Codecs[3]});

    std::mt19937 random(1);
    for (const auto& [name, whole, read, seesCuts] : readers) {
        EXPECT_NO_THROW(read(whole)) << name;
        for (size_t size = 0; size < whole.size() && seesCuts; size++)
            EXPECT_THROW(read(std::string_view(whole).substr(0, size)), InvalidDataException) << name << size;
        for (int round = 0; round < 500; round++) {
            Bytes damaged = whole;
            for (int change = random() % 4; change >= 0; change--)
                damaged[random() % damaged.size()] = static_cast<char>(random());
            if (round % 10 == 0) std::ranges::generate(damaged, random);
            try {
                read(damaged);
            } catch (const Exception&) {
            }
        }
    }
}

TEST(Deflate, InflatesAFilePieceByPiece) {
    const Tests::TempFolder folder;
    const Bytes sample = Sample(200000);
    Files::Write(folder / "file", Deflate(sample));
    InflatingSource source(std::make_unique<FileSource>(folder / "file"));
    Bytes found(sample.size(), 0);
    Md5 md5;
    for (std::span<char> left = found; !left.empty();) {
        const std::span<char> piece = left.first(std::min<size_t>(left.size(), 7777));
        source.ReadFully(piece);
        md5.Add({piece.data(), piece.size()});
        left = left.subspan(piece.size());
    }
    EXPECT_EQ(found, sample);
    EXPECT_EQ(md5.Finish(), Md5::Of(sample));
    char more;
    EXPECT_EQ(source.Read({&more, 1}), 0);
    EXPECT_THROW(source.ReadFully({&more, 1}), InvalidDataException);
}

TEST(Brotli, TakesAnEndAfterAFlushAndNoOther) {
    EXPECT_EQ(DecompressBrotli(FromHex("0b0800f88d946ede445586966c206f014f1c609c01"), Limit), "hello hello hello");
    const Bytes sample = Sample(1000), whole = CompressBrotli(sample);
    int refused = 0;
    for (size_t size = 0; size < whole.size(); size++) try {
            EXPECT_EQ(DecompressBrotli(whole.substr(0, size), Limit), sample);
        } catch (const InvalidDataException&) {
            refused++;
        }
    EXPECT_GE(refused, whole.size() - 1);
    const Bytes packed = CompressBrotli("hello hello hel");
    EXPECT_THROW(DecompressBrotli(packed.substr(0, packed.size() - 1), Limit), InvalidDataException);
}

TEST(Digest, AgreesWithOthers) {
    EXPECT_EQ(Md5::Of(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5::Of("hello hello hello"), "667a6d14b2dc154feac362ddad4d4ca8");
    EXPECT_EQ(Crc32("hello hello hello"), 0xE5F98880);
    EXPECT_EQ(Crc32("lo hello", Crc32({}, Crc32("hello hel"))), 0xE5F98880);
}

TEST(Encoding, IsStrict) {
    for (const std::string_view text :
        {"QUI", "QUI==", "QUI=\n", "QU I=", "QUJ=", "QR==", "Q===", "====", "=QUI", "QUI=QUI=", "QU-_"})
        EXPECT_THROW(FromBase64(text), FormatException) << text;
    for (const std::string_view text : {"a", "abc", "0g", "AB", " ab "})
        EXPECT_THROW(FromHex(text), FormatException) << text;
}

TEST(Cipher, TellsNothingButThatItFailed) {
    const Bytes text = Encrypt("text", Key);
    EXPECT_EQ(Encrypt("", Key).size(), 32);
    EXPECT_NE(Encrypt("text", Key), text) << "each has a vector of its own";
    const auto message = [](std::string_view bytes, std::string_view key) -> String {
        try {
            Decrypt(bytes, key);
        } catch (const InvalidDataException& error) {
            return error.Message();
        }
        return nullptr;
    };
    const Bytes whole = FromHex(Codecs[4].foreign);
    const String refusal = message(whole, Bytes(32, 'k'));
    EXPECT_NE(refusal, nullptr);
    EXPECT_EQ(refusal, message(whole.substr(0, 40), Key));
    EXPECT_EQ(message(whole.substr(0, 15), Key), "Cannot read aes.IV");
    EXPECT_THROW(Encrypt("text", "short"), ArgumentException);
}

TEST(Zip, KeepsNamesInsideTheFolder) {
    const auto files = ReadZip(WriteZip({{"ä/b", "1"}, {"c", ""}}), Limit);
    EXPECT_EQ(files.Get("ä/b"), "1");
    EXPECT_EQ(files.Get("c"), "");
    EXPECT_TRUE(ReadZip(WriteZip({}), Limit).IsEmpty());
    EXPECT_EQ(WriteZip({{"a", ""}}).substr(10, 4), Bytes("\0\0\x21\0", 4)); // a fixed date, not that of the writing
    EXPECT_THROW(WriteZip({{"../a", ""}}), InvalidDataException);
    // The name stands twice in an archive: before the file and in the list at the end.
    Bytes archive = WriteZip({{"xx/a", "1"}});
    for (size_t at; (at = archive.find("xx/a")) != Bytes::npos;) archive.replace(at, 2, "..");
    EXPECT_THROW(ReadZip(archive, Limit), InvalidDataException);
}

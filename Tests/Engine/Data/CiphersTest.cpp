// The expected bytes were made with the openssl and gzip commands.
#include "Engine/Data/Ciphers.h"

#include <gtest/gtest.h>

using namespace Ciphers;

TEST(Ciphers, AgreeWithOpenssl)
{
    const Bytes key = FromHex("000102030405060708090a0b0c0d0e0f").value();
    const Bytes iv = "sixteen byte iv.";
    const Bytes plain = "The jade crown..";
    const Bytes ecb = EncryptEcb(plain, key);
    const Bytes cbc = EncryptCbc(plain, key, iv);
    EXPECT_EQ(ToHex(ecb), "8ec6945b0225045bdf9ebbf6e21921f8954f64f2e4e86e9eee82d20216684899");
    EXPECT_EQ(ToHex(cbc), "7b12b9e86fa47b6883d03271a420d3c49ac3ddc67a6c7e8defc24ccd82ac0e5f");
    EXPECT_EQ(DecryptEcb(ecb, key), plain);
    EXPECT_EQ(DecryptCbc(cbc, key, iv), plain);
    EXPECT_EQ(DecryptEcb(EncryptEcb("", key), key), "");
    EXPECT_EQ(ToHex(DeriveKey("device", "salt", 1000, 32)),
              "a9358f962eef36bac2651b856421ba1289f437171265b9115802e9c6037d433c");
    EXPECT_EQ(Md5("jade"), "bf17e568257ec4f32a1128167e882312");

    for (const size_t length : {0, 15, 16})
        EXPECT_EQ(DecryptEcb(ecb.substr(0, length), key), std::nullopt) << length;
    EXPECT_THROW(EncryptEcb(plain, "short"), std::invalid_argument);
}

TEST(Ciphers, GzipIsWholeAndBounded)
{
    const Bytes packed = FromHex("1f8b0800000000000003cb4a4c4955c8422100eceff7d513000000").value();
    EXPECT_EQ(Gunzip(packed), "jade jade jade jade");
    EXPECT_EQ(Gunzip(packed.substr(0, packed.size() - 1)), std::nullopt);
    EXPECT_EQ(Gunzip("no gzip"), std::nullopt);
    EXPECT_EQ(Gunzip(""), std::nullopt);
    EXPECT_EQ(Gunzip(Gzip("")), "");

    const Bytes large = ToHex(RandomBytes(50'000));
    EXPECT_EQ(Gunzip(Gzip(large), large.size()), large);
    EXPECT_EQ(Gunzip(Gzip(large), large.size() - 1), std::nullopt);
    EXPECT_EQ(Gunzip(Gzip(large) + Bytes(4, '\0')), large) << "the stated size is only a hint";
    EXPECT_EQ(Gunzip(Gzip(Bytes(20 << 20, '0'))), std::nullopt) << "20 KB that would be gigabytes once they are read";
}

TEST(Ciphers, Base64AndHexRefuseWhatIsNone)
{
    const std::pair<Bytes, const char*> cases[] = {{"", ""}, {"j", "ag=="}, {"ja", "amE="}, {"\xFB\xFF\xFE", "+//+"}};
    for (const auto& [bytes, text] : cases)
    {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    EXPECT_EQ(ToBase64(Bytes(300, 'x')).size(), 400u);
    EXPECT_EQ(FromBase64("am\r\nE="), "ja");
    for (const char* text : {"amE", "a===", "====", "a=E=", "am!=", "ag==ag=="})
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
    for (const char* text : {"0", "0g", "-1"})
        EXPECT_EQ(FromHex(text), std::nullopt) << text;
}

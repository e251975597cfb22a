#include "Project/Global/Managers/Security/ICompressManager.h"
#include "Project/Global/Managers/Security/ISecurityManager.h"
#include "Tests/Support/AppTest.h"

using SecurityTest = AppTest;

TEST_F(SecurityTest, EachCipherAndPackingIsUndoneAgain)
{
    const AES128SecurityManager aes;
    const EchoSecurityManager plain;
    const GZipCompressManager gzip;
    const EchoCompressManager unpacked;
    for (const Bytes& data : {Bytes(), Bytes(16, 'a'), Bytes(100'000, '\0')})
    {
        EXPECT_EQ(aes.Encrypt(data).size(), data.size() / 16 * 16 + 16);
        for (const ISecurityManager* cipher : std::initializer_list<const ISecurityManager*>{&aes, &plain})
            EXPECT_EQ(cipher->Decrypt(cipher->Encrypt(data)), data);
        for (const ICompressManager* packing : std::initializer_list<const ICompressManager*>{&gzip, &unpacked})
            EXPECT_EQ(packing->Decompress(packing->Compress(data)), data);
    }
    EXPECT_FALSE(aes.Decrypt("fifteen letters"));
    EXPECT_FALSE(gzip.Decompress("no gzip"));
}

#include "Project/Network/JsonUtil.h"

#include "Engine/Data/Ciphers.h"

#include <gmock/gmock.h>

TEST(JsonUtilTest, TheStoresFormsAreUnwrapped)
{
    const std::string receipt = Ciphers::ToBase64("v1 {\n\t\"product\" = \"chest\";\n\t\"count\" = \"2\";\n}");
    EXPECT_EQ(JsonUtil::JsonDeserializeApple(receipt).value().ToText(), R"({"product":"chest","count":"2"})");
    EXPECT_FALSE(JsonUtil::JsonDeserializeApple("no Base64!"));
    EXPECT_FALSE(JsonUtil::JsonDeserializeApple(Ciphers::ToBase64("{ broken")));

    EXPECT_EQ(JsonUtil::ObjectListToByteArray({65, 256 + 66, -1}), "AB\xFF");
    EXPECT_THROW(JsonUtil::ObjectListToByteArray({Json(1.5)}), JsonError);

    EXPECT_EQ(JsonUtil::GetShortValue(Json::Object({{"Count", 70000}}), "Count"), 4464);
}

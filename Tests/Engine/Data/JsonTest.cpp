#include "Engine/Data/JsonRecord.h"

#include "Engine/Core/Log.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace
{
NAMED_ENUM(Ore, Iron = 1, Jade);

struct Cost
{
    Ore Type{};
    int64_t Count = 0;
    JSON_FIELDS(Type, Count)
};

struct Level
{
    int ID = 0;
    float Rate = 0;
    std::string Name;
    std::vector<Cost> CostList;
    std::optional<std::vector<int>> BonusList;
    JSON_FIELDS(ID, Rate, Name, CostList, BonusList)
};

Json Parsed(std::string_view text)
{
    return Json::Parse(text).value();
}
} // namespace

TEST(Json, IsWrittenCompactInOrderAndInAscii)
{
    Json body = Json::Object({{"Z", "가\"\n\x7F/😀"}, {"Ore", Ore::Jade}, {"IDs", std::vector<int64_t>{1, -2}}});
    body["Numbers"] = Json::List({0.1f, 2.0, 1e21, 1e-7});
    body["Inner"]["None"] = nullptr;
    body["Ore"] = Ore::Iron;
    body["Flags"].Add(true);
    EXPECT_EQ(body.ToText(), R"({"Z":"\uac00\"\n\u007f/\ud83d\ude00","Ore":"Iron","IDs":[1,-2],)"
                             R"("Numbers":[0.1,2.0,1000000000000000000000.0,0.0000001],)"
                             R"("Inner":{"None":null},"Flags":[true]})");
    EXPECT_EQ(Parsed(body.ToText()), body);

    body = body["Inner"];
    body.Remove("None");
    EXPECT_EQ(body.ToText(), "{}");
}

TEST(Json, TakesItselfAndItsParts)
{
    Json list = Parsed("[[[1,2],3],4]");
    list = list.Items()[0];
    list = std::move(list.EditItems()[0]);
    list.Add(list);
    EXPECT_EQ(list.ToText(), "[1,2,[1,2]]");

    Json object = Parsed(R"({"Inner":{"A":1,"B":2}})");
    object = object["Inner"];
    object["A"] = object;
    EXPECT_EQ(object.ToText(), R"({"A":{"A":1,"B":2},"B":2})");
}

TEST(Json, OddNumbersAndCharactersDoNotLoseTheDocument)
{
    const std::pair<const char*, const char*> cases[] = {
        {"[1e3, -2E+2, 1.5e3, 7]", "[0,0,1500.0,7]"},
        {"[9223372036854775808,-9223372036854775808]", "[0,-9223372036854775808]"},
        {"[123456789012345678901,1.0e999,2.5]", "[0,0.0,2.5]"},
        {R"({"a":"x\ud83d","b":"\ude00\ud83d\ude00","c":"\\ud83d 1e3"})",
         R"({"a":"x\ufffd","b":"\ufffd\ud83d\ude00","c":"\\ud83d 1e3"})"},
        {"[\"\xFF\t\"]", R"(["\ufffd\t"])"},
        {"\xEF\xBB\xBF{}", "{}"},
    };
    for (const auto& [text, again] : cases)
        EXPECT_EQ(Json::Parse(text).value_or("refused").ToText(), again);

    for (const char* text : {"", "{", "[1,]", "{\"a\" 1}", "{} x", "[\"a", "[\"\\", "<html>"})
        EXPECT_EQ(Json::Parse(text), std::nullopt) << text;
    EXPECT_EQ(Json::Parse(std::string(5000, '[') + std::string(5000, ']')), std::nullopt);
}

TEST(Json, GettersNarrowButNeverConvert)
{
    const Json reply = Parsed(R"({"Mid":70000,"Big":4294967297,"Two":2.0,"Text":"1","Ore":9})");
    EXPECT_EQ(reply.GetInt("Big"), 1);
    EXPECT_EQ(reply.GetLong("Big"), 4294967297);
    EXPECT_EQ(reply.GetDouble("Mid"), 70000);
    EXPECT_EQ(reply.GetEnum<Ore>("Ore"), Ore(9));
    EXPECT_THAT([&] { reply.GetInt("Two"); }, ThrowsMessage<JsonError>("Two: expected an integer, found a decimal"));
    EXPECT_THROW(reply.GetLong("Text"), JsonError);
    EXPECT_THROW(reply.GetString("Mid"), JsonError);
    EXPECT_THROW(reply.GetBool("Mid"), JsonError);
    EXPECT_THROW(reply.GetList("Text"), JsonError);
    EXPECT_THROW(reply["Mid"].GetInt("Inner"), JsonError);
}

TEST(Json, OnlyAMissingKeyAndATextWithOddNumbersAreWarnedAbout)
{
    std::vector<std::string> warnings;
    Log::Listen([&](Log::Level, const std::string& message) { warnings.push_back(message); });
    Parsed("[1e3,-,2E5]");
    EXPECT_EQ(std::exchange(warnings, {}), std::vector<std::string>{"Json: 1e3 reads as 0; a decimal needs its point"});
    const Json reply = Parsed(R"({"Null":null})");
    for (const char* key : {"Null", "Gone"})
    {
        EXPECT_EQ(reply.GetString(key, "default"), "default");
        EXPECT_TRUE(reply.GetList(key).empty());
        EXPECT_EQ(reply.GetObject(key), nullptr);
    }
    Log::Listen({});
    EXPECT_EQ(warnings, std::vector<std::string>(3, "JsonUtil::GetSafeObjectValue(Gone) is not found!"))
        << "RoadsTest.cpp looks for this text too";
}

TEST(JsonRecord, IsReadAndWrittenByTheNamesOfItsFields)
{
    const auto level = FromJson<Level>(Parsed(R"({"Other":1,"CostList":[{"Count":5,"Type":7},{}],"Rate":2,"id":3})"));
    EXPECT_EQ(ToJson(level).ToText(),
              R"({"ID":0,"Rate":2.0,"Name":"","CostList":[{"Type":7,"Count":5},{"Type":0,"Count":0}],)"
              R"("BonusList":null})");
    EXPECT_THAT(FromJson<Level>(Parsed(R"({"CostList":[],"BonusList":[]})")).BonusList,
                testing::Optional(ElementsAre()));
    EXPECT_THAT([] { FromJson<Level>(Parsed("{}")); }, ThrowsMessage<JsonError>("CostList: the list is missing"));
    EXPECT_THAT([] { FromJson<Level>(Parsed(R"({"CostList":[{"Count":"5"}]})")); },
                ThrowsMessage<JsonError>(HasSubstr("CostList: Count: ")));
}

#include "Project/Data/GLEnum.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/JStruct.h"
#include "Project/Global/DisplayText.h"

#include <gmock/gmock.h>

using namespace GLEnum;

// Tables, replies and language files rely on these numbers: a member put into the middle would shift all behind it. New
// ones go to the end.
TEST(GLEnumTest, TheLongEnumerationsKeepTheirNumbers)
{
    EXPECT_EQ(NameOf(Message(1515)), "CollectCompleteNotice");
    EXPECT_EQ(NameOf(Message(1590)), "LoginUnavailable");
    EXPECT_EQ(NameOf(Caption(1309)), "QuestCollectionPoint");
    EXPECT_EQ(NameOf(PopupType(139)), "FamilyInfoPopup");
    EXPECT_EQ(NameOf(BuffEffectType(64)), "ReducingBattleReqFood");
    EXPECT_EQ(NameOf(MarketType(2)), "2");
}

TEST(JStructTest, TheCommonResultIsReadAndPrintedByItsKeys)
{
    const auto result = FromJson<JStruct::CommonCBData>(*Json::Parse(R"({"ResCode": 4, "State": 2, "Other": []})"));
    EXPECT_EQ(result.ToString(), "ResCode : 4, ResMessage : , ClientVersion : , MarketURL : , CodeDataVersion : 0, "
                                 "State : Earthquake, StateStartTime : , StateDurationTime : 0");
}

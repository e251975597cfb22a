#include "Project/Global/SNConst.h"

#include "Engine/Draw/Atlas.h"
#include "Tests/Support/AppTest.h"

using namespace GLEnum;
using namespace SNConst;

using SNConstTest = AppTest;

TEST_F(SNConstTest, NamesTurnAtTheirLimitsAndKeepTheirExceptions)
{
    bool isDisabled = false;
    const std::pair<std::string, const char*> cases[] = {
        {GetLandDecoSpriteNameLV(TerritoryLandIndex::Land05, 0), "005_00"},
        {GetLandDecoSpriteNameLV(TerritoryLandIndex::Land05, 6), "005_01"},
        {GetLandDecoSpriteNameLV(TerritoryLandIndex::Land05, 7), "005_02"},
        {GetLandDecoSpriteNameLV(TerritoryLandIndex::Land11, 15), "011_03"},
        {GetBLDGSpriteNameLV(BuildingType::Castle, 4), "BLDG_Castle_01"},
        {GetBLDGSpriteNameLV(BuildingType::Castle, 13), "BLDG_Castle_03"},
        {GetCorpsGoodnessSpriteName(-1), "Icon_emoticon4"},
        {GetCorpsGoodnessSpriteName(0.25f), "Icon_emoticon3"},
        {GetCorpsGoodnessSpriteName(0.99f), "Icon_emoticon1"},
        {GetCorpsGoodnessSpriteName(1), "Icon_emoticon5"},
        {GetBattleCorpsSprite(0, 0), "Red_Troop2"},
        {GetBattleCorpsSprite(1, 500), "Blue_Troop1"},
        {GetBattleCorpsSprite(1, 5'000'001), "Blue_Troop6"},
        {GetDrillUnitCountIconSpriteName(10), "Btn_Arm_Unit_01"},
        {GetDrillUnitCountIconSpriteName(1001), "Btn_Arm_Unit_03"},
        {GetKingdomLandSpriteName(KingdomLandType::BigCrack, false, false), "Land_Crack_Destroyed"},
        {GetKingdomLandSpriteName(KingdomLandType::AbandonTerritory, true, true), "Land_AbandonTerritory_Castle"},
        {GetKingdomLandFlagSpriteName(KingdomLandType::BigCrack, false, false), "Land_Crack_BlueStone_Flag_0"},
        {GetKingdomLandFlagSpriteName(KingdomLandType::Territory, false, true), "Land_Territory_Flag_0"},
        {GetKingdomLandProfileSpriteName(KingdomLandType::Territory, true, true), "Land_Territory_Empty_Profile"},
        {GetTerritoryLandProfileSpriteName(KingdomLandType::Territory), "Land_Territory_Castle_Profile_02"},
        {GetTerritoryLandProfileSpriteName(KingdomLandType::ArmyBaseLand), "Land_ArmyBaseLand_Profile"},
        {GetBattleLandProfileSpriteName(KingdomLandType::Shrine, BattleAttackFlag::Attacker), "Land_MilitaryGarrison"},
        {GetBattleFieldBGSpriteName(KingdomLandType::Territory, BattleTerrainType::None, true), "Battle_BG_02"},
        {GetBattleFieldBGSpriteName(KingdomLandType::MilitaryGarrison, BattleTerrainType::River, true), "Battle_BG_05"},
        {GetKingdomActionButtonSpriteName(KingdomActionType::Trade, true, false, isDisabled),
         "ActionBtn_Trade_Disabled"},
        {GetArmyBaseActionButtonSpriteName(KingdomActionType::BaseSelect, false), "ActionBtn_Visit"},
        {GetKingdomActionArmIconSpriteName(KingdomActionType::BaseMoving), "ArmIcon_Move"},
        {GetHeroStateIconSpriteName(KingdomActionType::BaseMoving), "ArmIcon_Move"},
        {GetChatIconName(ChattingMessageClass::DeclarationWar), "Icon_War"},
        {GetChatIconName(ChattingMessageClass::GuildBankruptcy), "ChatIcon_GuildBankruptcy"},
        {GetGuildDiplomacyIconSpriteName(GuildDiplomacyReqType::None), ""},
        {GetMessageIconSpriteName(MessageType::Foward), "MailIcon_Replay"},
        {GetQuestRewardIconSpriteName(QuestRewardType::GuildWind), "ResourceIcon_Wind"},
        {GetMainButtonSpriteName(MainButtonType(77)), "MainBtn_77"},
    };
    for (const auto& [name, expected] : cases)
        EXPECT_EQ(name, expected);
    EXPECT_TRUE(isDisabled);
}

TEST_F(SNConstTest, EveryIconOfTheInterfaceIsPainted)
{
    const std::shared_ptr<Atlas> atlas = Atlas::Find(Atlas::INTERFACE);
    const auto check = [&]<class E>(std::string (*nameOf)(E))
    {
        for (const E member : MembersOf<E>())
        {
            const std::string name = nameOf(member);
            EXPECT_TRUE(name.empty() || HasSprite(atlas, name)) << name;
        }
    };
    check(GetPopupIconSpriteName);
    check(GetQuestRewardIconSpriteName);
    check(GetQuestProfileRibbonSpriteName);
    check(GetResourceIconSpriteName);
    check(GetShopPriceIconSpriteName);
    check(GetMessageItemSpriteName);
    check(GetGuildBuildingResourceIconSpriteName);
    check(GetGuildDiplomacyReqSpriteName);
    check(GetGuildDiplomacyIconSpriteName);
    check(GetReportIconSpiteName);
    check(GetMidBtnSpriteName);
    check(GetSignalLightName);
    check(GetCommonEffectIconSpriteName);
    check(GetKingdomActionArmIconSpriteName);
    check(static_cast<std::string (*)(KingdomActionType)>(GetHeroStateIconSpriteName));
}

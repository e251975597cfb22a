#include "Project/Network/Http/Protocol/Territory.h"

#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Data/Territory/TerritorySimpleData.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

using Holding = const TerritoryDataExtractor&;

namespace
{
// Returns a function that reads a reply with `steps`. If the reply is malformed, nothing changes.
ReplyReader InSteps(void (*steps)(UserInfoData&, Holding, const Json&))
{
    return [steps](const Json& reply, CommonCBData&)
    { ReadWhole([&](UserInfoData& user, Holding holding) { steps(user, holding, reply); }); };
}

// Reads a whole holding, and the player's marches from the same reply. The marches are first read into blank records,
// since malformed ones must throw before the holding is replaced.
void ReadWithMarches(const Json& reply, const std::function<void(UserInfoData&)>& readHolding)
{
    Rehearse([&](UserInfoData& user, Holding) { user.ExtractKingdomActionData(reply); });
    const Edit<UserInfoData> user = DM::Inst().UserInfoData();
    readHolding(*user);
    ChattingMgr().OnHoldingChanged();
    user->ExtractKingdomActionData(reply);
}

// Replaces the current holding with the one in the reply.
void ReadHolding(const Json& reply, UserInfoData& user)
{
    const Ptr<TerritoryData> holding = TerritoryDataSerializer::DoJsonDeserialize(reply);
    // Each holding has its own time at which the temple offers new heroes. Only some servers send it here.
    if (reply.Has("TempleHeroUpdateTime"))
        user.ExtractTempleHeroUpdateTimeData(reply);
    user.ClearTerritoryData();
    user.AddTerritoryData(holding);
    user.SetCurrTerritoryID(holding->m_TerritoryID);
}
} // namespace

// ---- The player's holdings

void HttpNetworkManager::TerritoryList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_LIST, {}, callBack,
         InSteps(
             [](UserInfoData& user, Holding, const Json& reply)
             {
                 user.ExtractDispatchingHiredIDData(reply);
                 user.ExtractArmyBaseProsperityData(reply);
                 user.ExtractUserTerrKLandDataInTerritoryList(reply);
             }),
         {.role = Role::News});
}

void HttpNetworkManager::TerritoryInfo(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_INFO, {}, callBack,
         [](const Json& reply, CommonCBData&)
         { ReadWithMarches(reply, [&](UserInfoData& user) { ReadHolding(reply, user); }); },
         {.role = Role::Load, .bringsMarches = true});
}

void HttpNetworkManager::TerritoryInfoRefresh(NetCallBack callBack)
{
    const Edit<TerritoryData> holding = CurrTerritory();
    if (!holding)
        return TerritoryInfo(callBack);
    Send(HeaderIDs::TERRITORY_INFO, {}, callBack,
         [holding](const Json& reply, CommonCBData&)
         {
             const auto read = [&](UserInfoData& user)
             {
                 if (reply.GetLong("TerritoryID") == holding->m_TerritoryID)
                     TerritoryDataSerializer::DoJsonDeserialize(*holding, reply);
                 else
                     ReadHolding(reply, user);
             };
             ReadWithMarches(reply, read);
         },
         {.role = Role::Load, .bringsMarches = true});
}

void HttpNetworkManager::SetCurrentTerritory(int64_t territoryID, NetCallBack callBack)
{
    // The server moves items only in the current holding. So this request waits until all earlier requests to move
    // items are answered.
    Send(HeaderIDs::SET_CURR_TERRITORY, {{"TerritoryID", territoryID}}, callBack, [](const Json&, CommonCBData&) {},
         {.goesInTurn = true});
}

void HttpNetworkManager::CheckTerrKingdomType(NetCallBack callBack)
{
    Send(HeaderIDs::CHECK_KINGDOMTYPE, {}, callBack,
         InSteps(
             [](UserInfoData& user, Holding holding, const Json& reply)
             {
                 user.m_KingdomType = reply.GetEnum<GLEnum::KingdomType>("KingdomType");
                 user.m_RankingPoint = reply.GetLong("UserRankingPoint");
                 holding.ExtractTerritoryKingdomData(reply);
             }));
}

void HttpNetworkManager::SetPrimaryTerritory(int64_t territoryID, NetCallBack callBack)
{
    Send(HeaderIDs::SET_PRIM_TERRITORY, {{"TerritoryID", territoryID}}, callBack,
         [territoryID](const Json& reply, SetPrimaryTerritoryCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             ReadWhole(
                 [&](UserInfoData& user, Holding)
                 {
                     if (result.ChangeResCode == result.CHANGE_SUCCESS)
                     {
                         user.ExtractPrimaryTerritoryData(reply);
                         user.SetPrimaryTerritoryID(territoryID);
                     }
                     user.ExtractDiaCount(reply);
                 });
         });
}

void HttpNetworkManager::LordInfo(NetCallBack callBack)
{
    Send(HeaderIDs::LORDINFO, {}, callBack,
         InSteps(
             [](UserInfoData& user, Holding holding, const Json& reply)
             {
                 user.ExtractLordInfoData(reply);
                 holding.ExtractHiringHeroLineData(reply);
             }),
         {.role = Role::Load});
}

void HttpNetworkManager::TerrArmUnitList(int64_t kingdomID, GLEnum::KingdomLandIndex landID, NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_ARMUNIT_LIST, {{"KingdomID", kingdomID}, {"KingdomLandID", int(landID)}}, callBack,
         [](const Json& reply, TerrArmUnitListCBData& result)
         {
             result.ArmUnitResCode = reply.GetInt("ArmUnitResCode");
             EditUser().ExtractTerrArmUnitList(reply);
         });
}

void HttpNetworkManager::AllTradeInfo(NetCallBack callBack)
{
    Send(HeaderIDs::ALL_TRADE_INFO, {}, callBack,
         [](const Json& reply, AllTradeInfoCBData& result)
         {
             result.TerritoryTotalCount = reply.GetInt("TerritoryTotalCount");
             result.AllTradeCount = reply.GetInt("AllTradeCount");
         });
}

std::string TerritoryCrackListCBData::TerritoryCrackData::TerritoryName() const
{
    return FormatText(TerritoryNameValue);
}

void HttpNetworkManager::TerritoryCrackList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_CRACK_LIST, {}, callBack,
         [](const Json& reply, TerritoryCrackListCBData& result)
         {
             for (const Json& row : reply.GetList("TerritoryCrackList"))
                 if (const int count = row.GetInt("CrackCount"))
                     result.TerritoryCrackDataList.push_back({row.GetString("TerritoryNameValue"), count});
         });
}

// ---- Loading parts of a holding

void HttpNetworkManager::TerritoryLandInfo(GLEnum::TerritoryLandIndex landID, NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_LAND_INFO, {{"LandID", int(landID)}}, callBack,
         [=](const Json& reply, CommonCBData&) { DM::Inst().TerritoryDataExtractor().ExtractLandData(landID, reply); });
}

void HttpNetworkManager::TerritoryTechInfo(int techType, NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_TECH_INFO, {{"TechType", techType}}, callBack,
         [=](const Json& reply, CommonCBData&)
         { DM::Inst().TerritoryDataExtractor().ExtractTechResearchData(techType, reply); });
}

void HttpNetworkManager::TerritoryArmUnitInfo(int unitType, NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_ARMUNIT_INFO, {{"UnitType", unitType}}, callBack,
         [=](const Json& reply, CommonCBData&)
         { DM::Inst().TerritoryDataExtractor().ExtractArmUnitDrillData(unitType, reply); },
         {.role = Role::News});
}

void HttpNetworkManager::TerritoryHeroList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_HERO_LIST, {}, callBack,
         InSteps(
             [](UserInfoData&, Holding holding, const Json& reply)
             {
                 holding.ExtractHeroGainedItemDataList(reply);
                 holding.ExtractTerritoryHeroList(reply);
             }),
         {.role = Role::Load});
}

void HttpNetworkManager::TerritoryDispatchList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_DISPATCH_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&) { DM::Inst().TerritoryDataExtractor().ExtractDispatchHeroList(reply); });
}

void HttpNetworkManager::TerritoryHeroListAll(NetCallBack callBack)
{
    Send(HeaderIDs::TERRHERO_LIST_ALL, {}, callBack,
         [](const Json& reply, TerritoryHeroListAllCBData& result)
         {
             const auto summary = MakePtr<TerritorySimpleData>();
             summary->ExtractTerritorySimpleData(reply);
             DM::Inst().TerritoryDataExtractor().ExtractArmyBaseHeroList(reply, *summary);
             result.TerritorySimpleData = summary;
         });
}

void HttpNetworkManager::TerritoryItemUsingList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_ITEMUSING_LIST, {}, callBack,
         InSteps(
             [](UserInfoData&, Holding holding, const Json& reply)
             {
                 holding.ExtractItemUsingDataList(reply);
                 holding.ExtractResourceData(reply);
                 // The items in use change how heroes march and fight.
                 holding.GetCurrTerritoryData()->HeroDataUpdatedCallBack.Raise();
             }),
         {.role = Role::News});
}

#include "Project/Network/Http/Protocol/ArmyBases.h"

#include "Engine/Core/Text.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/ArmyBase/ArmyBaseHeroData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Network/Http/Failures.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/MarchWire.h"

using GLEnum::ArmyBaseManageType;

namespace
{
// Reads the reply after the player has given up an army base, or has chosen another hero to rule it.
void ReadHandover(UserInfoData& user, const TerritoryDataExtractor& holding, const Json& reply)
{
    if (Tells(reply, "LandID"))
        user.ExtractArmyBaseLandData(MakePtr<ArmyBaseLandData>(), reply);
    ReadMarches(user, reply);
    ReadHomecoming(holding, reply);
}

void ReadNewLord(TerritoryData& base, const Json& reply)
{
    if (reply.Has("LordHeroUpdateTime"))
        base.m_LordHeroUpdateTime = GetTime(reply, "LordHeroUpdateTime");
    if (reply.Has("LordHeroHiredID"))
        base.SetLordHeroHiredID(reply.GetLong("LordHeroHiredID"));
}

// Makes the army base the current holding, and the only one that the client keeps.
void EnterBase(const Json& reply)
{
    const Ptr<TerritoryData> base = TerritoryDataSerializer::DoJsonArmyBaseDeserialize(reply);
    Rehearse([&](UserInfoData& blank, const auto&) { ReadMarches(blank, reply); });

    UserInfoData& user = EditUser();
    user.ClearTerritoryData();
    user.AddTerritoryData(base);
    user.SetCurrTerritoryID(base->m_TerritoryID);
    ChattingMgr().OnHoldingChanged();
    ReadMarches(user, reply);
}

// Null if the client's tables lack the hero.
Ptr<ArmyBaseOtherUserData> ReadCandidate(const Json& row)
{
    const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(row.GetInt("HeroID", -1));
    if (!hero)
        return nullptr;
    const auto candidate = MakePtr<ArmyBaseOtherUserData>();
    candidate->m_HeroID = hero->m_ID;
    const auto card = MakePtr<HeroUnitData>(*hero);
    candidate->m_HeroLevel = card->m_Level = row.GetInt("HeroLevel", 1);
    candidate->m_HeroData = card;
    candidate->m_HeroHiredID = row.GetLong("HeroHiredID");
    candidate->m_UserNickName = row.GetString("UserNickName");
    candidate->m_CorpsID = row.GetLong("CorpsID");
    candidate->m_CorpsFlagID = row.GetInt("CorpsFlagID");
    candidate->m_ArmUnitCount = row.GetLong("ArmUnitCount");
    candidate->m_IsActionFlag = row.GetInt("IsActionFlag") == 1;
    return candidate;
}

ReplyReader NoticeReader(const std::string& notice)
{
    return [notice](const Json& reply, ArmyBaseManageCBData& result)
    {
        result.ArmyBaseManageType = ArmyBaseManageType::Notice;
        result.BaseManageResCode = reply.GetInt("BaseManageResCode");
        UserInfoData& user = EditUser();
        user.ExtractDiaCount(reply);
        if (result.BaseManageResCode != 0)
            return;
        Edit(user.m_ArmyBaseData)->m_KingdomNotice = notice;
        user.ArmyBaseInfoUpdatedCallBack.Raise();
    };
}

ReplyReader TaxReader(float rate)
{
    return [rate](const Json& reply, ArmyBaseManageCBData& result)
    {
        result.ArmyBaseManageType = ArmyBaseManageType::Tax;
        result.BaseManageResCode = reply.GetInt("BaseManageResCode");
        if (result.BaseManageResCode != 0)
            return;
        UserInfoData& user = EditUser();
        if (const Edit<TerritoryData> base = user.CurrTerritoryData())
            base->m_ArmyBaseTaxRateUpdateTime = GetTime(reply, "ArmyBaseTaxRateUpdateTime");
        Edit(user.m_ArmyBaseData)->m_ArmyBaseTaxRate = rate;
        user.ArmyBaseInfoUpdatedCallBack.Raise();
    };
}
} // namespace

// ---- Loading army bases

void HttpNetworkManager::ArmyBaseAddrInfo(int worldID, int64_t territoryID, NetCallBack callBack)
{
    const bool isWholeMap = territoryID == -1;
    const auto isShown = [worldID] { return User().m_ArmyBaseData->CurrBaseWorldID() == worldID; };
    const bool isRefresh = isWholeMap && isShown();
    std::vector<Json::Member> fields = {{"WorldID", worldID}};
    if (!isWholeMap)
        fields.push_back({"TerritoryID", territoryID});
    Send(HeaderIDs::ARMY_BASE_ADDR_INFO, std::move(fields), callBack,
         [=](const Json& reply, ArmyBaseAddrInfoCBData& result)
         {
             result.ArmyBaseInfoResCode = reply.GetInt("ArmyBaseInfoResCode");
             // The player may have opened another world's map since the request.
             if (result.ArmyBaseInfoResCode != 0 || (isRefresh && !isShown()))
                 return;
             if (!isWholeMap)
                 result.ArmyBaseLandData = MakePtr<ArmyBaseLandData>();
             ReadWhole(
                 [&](UserInfoData& user, const auto&)
                 {
                     user.ExtractArmyBaseSubData(reply);
                     if (isWholeMap)
                         user.ExtractArmyBaseAddrLandDataList(reply);
                     else
                         user.ExtractArmyBaseLandData(result.ArmyBaseLandData, reply);
                 });
         },
         {.role = Role::News});
}

void HttpNetworkManager::ArmyBaseInfo(NetCallBack callBack)
{
    Send(HeaderIDs::ARMY_BASE_INFO, {}, callBack,
         [](const Json& reply, ArmyBaseInfoCBData& result)
         {
             result.ArmyBaseInfoResCode = reply.GetInt("ArmyBaseInfoResCode");
             if (Tells(reply, "TerritoryID"))
                 EnterBase(reply);
             else
                 ReadMarches(EditUser(), reply);
         },
         {.bringsMarches = true});
}

void HttpNetworkManager::ArmyBaseHeroInfoList(NetCallBack callBack)
{
    Send(HeaderIDs::ARMY_BASE_HERO_INFO_LIST, {}, callBack,
         [](const Json& reply, ArmyBaseHeroInfoListCBData& result)
         {
             result.BaseHeroResCode = reply.GetInt("BaseHeroResCode");
             DM::Inst().TerritoryDataExtractor().ExtractArmyBaseHeroList(reply);
         });
}

void HttpNetworkManager::ArmyBaseOtherUser(NetCallBack callBack)
{
    Send(HeaderIDs::ARMY_BASE_OTHERUSER, {}, callBack,
         [](const Json& reply, ArmyBaseOtherUserCBData& result)
         {
             result.BaseOtherUserResCode = reply.GetInt("BaseOtherUserResCode");
             result.LordHeroHiredID = reply.GetLong("LordHeroHiredID", -1);
             for (const Json& row : reply.GetList("ArmyBaseOtherUserInfoList"))
                 if (const Ptr<ArmyBaseOtherUserData> candidate = ReadCandidate(row))
                     result.UserList.push_back(candidate);
         });
}

// ---- Starting a march to an army base

void HttpNetworkManager::ArmyBaseActionStart(const Ptr<KingdomActionReqData>& actionReqData, NetCallBack callBack)
{
    // The reply tells how many units the march will lose on its way. Subtract them only after the callback, which must
    // still see all units.
    const auto losses = MakePtr<Json>();
    const auto answerAndAnnounce = [=](const Ptr<CommonCBData>& cbData)
    {
        callBack(cbData);
        if (const auto result = cbData.As<ArmyBaseActionStartCBData>(); !result || result->BaseActionResCode != 0)
            return;
        TerritoryDataExtractor::ExtractReduceHeroArmUnitData(*losses, *actionReqData);
        AnnounceMarch(actionReqData, "army_base_action");
    };
    Send(HeaderIDs::ARMY_BASE_ACTION_START, MarchFields(*actionReqData, -1), answerAndAnnounce,
         [losses](const Json& reply, ArmyBaseActionStartCBData& result)
         {
             result.BaseActionResCode = reply.GetInt("BaseActionResCode");
             (*losses)["DecreasePoint"] = reply.GetDouble("DecreasePoint", 1);
             ReadMarchStart(reply);
         },
         {.bringsMarches = true});
}

// ---- Retreating from an army base

void HttpNetworkManager::ArmyBaseAbandon(int64_t kingdomID, int landID, NetCallBack callBack)
{
    Send(HeaderIDs::ARMY_BASE_ABANDON, {{"KingdomID", kingdomID}, {"KingdomLandID", landID}}, callBack,
         [](const Json& reply, ArmyBaseAbandonCBData& result)
         {
             result.BaseRetreatResCode = reply.GetInt("BaseRetreatResCode");
             if (result.BaseRetreatResCode == 0)
                 ReadWhole([&](UserInfoData& user, const auto& holding) { ReadHandover(user, holding, reply); });
         },
         {.bringsMarches = true});
}

// ---- Changing an army base's commander, notice and tax

void HttpNetworkManager::ArmyBaseHireLordHero(int64_t hiredID, NetCallBack callBack)
{
    Send(HeaderIDs::ARMY_BASE_LORDSELECT, {{"NewLordHeroHiredID", hiredID}}, callBack,
         [](const Json& reply, ArmyBaseHireLordHeroCBData& result)
         {
             result.BaseChangeHeroResCode = reply.GetInt("BaseChangeHeroResCode");
             ReadWhole(
                 [&](UserInfoData& user, const auto& holding)
                 {
                     if (const Edit<TerritoryData> base = holding.GetCurrTerritoryData())
                         ReadNewLord(*base, reply);
                     ReadHandover(user, holding, reply);
                 });
         },
         {.bringsMarches = true});
}

void HttpNetworkManager::ArmyBaseManage(ArmyBaseManageType mType, const std::string& value, NetCallBack callBack)
{
    const Json::Member requestType = {"RequestType", int(mType)};
    if (mType == ArmyBaseManageType::Notice)
        Send(HeaderIDs::ARMY_BASE_MANAGE, {requestType, {"Notice", value}}, callBack, NoticeReader(value));
    else if (const std::optional<float> rate = Text::ParseFloat(value))
        Send(HeaderIDs::ARMY_BASE_MANAGE, {requestType, {"TaxRate", *rate}}, callBack, TaxReader(*rate));
    else
        callBack(Failures::OfClient(CommonCBData::FAIL, "The tax rate is no number: " + value));
}

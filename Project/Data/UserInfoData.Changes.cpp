#include "Project/Data/UserInfoData.h"
#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Json.h"
#include "Engine/Draw/Marks.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildMembers.h"
#include "Project/Data/Guild/GuildRecords.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/World/WorldData.h"

using namespace GLEnum;

namespace
{
// Puts the name in quotes, so that FormatText doesn't take it for a format ID.
std::string AsNameValue(const std::string& typed)
{
    return '"' + typed + '"';
}

std::string WithNames(const UserInfoData& user, std::string text, std::string_view form)
{
    const ManageInfoData& manage = Tuning();
    const auto put = [&](const std::string& token, const std::string& name)
    {
        if (!token.empty())
            text = Text::Replace(text, token, Format(form, Literal(name)));
    };
    put(manage.m_NickNameAliasString, user.m_NickName);
    put(manage.m_TerrNameAliasString, user.PrimaryTerritoryName());
    return text;
}

// Calls `change` once for each copy of this guild's name and mark in the data of the maps.
template <class Change>
void ChangeSigns(const UserInfoData& user, const UserInfoData::LandList& lands, int64_t guildID, const Change& change)
{
    for (const Edit<KingdomLandData> land : lands)
        if (land->m_UserGuildID == guildID)
            change(land->m_UserGuildName, land->m_UserGuildMarkID);
    for (const Edit<ArmyBaseLandData> base : user.m_ArmyBaseData->GetArmyBaseDataList())
        if (base->m_GuildID == guildID)
            change(base->m_GuildName, base->m_GuildMarkID);

    const Edit<WorldData> region = user.CurrWorldData();
    if (!region)
        return;
    if (region->m_GuildID == guildID)
        change(region->m_GuildName, region->m_GuildMarkID);
    for (const Edit<WorldKingdomData> city : region->GetKingdomDataList())
        if (city->m_ShrineGuildID == guildID)
            change(city->m_ShrineGuildName, city->m_ShrineGuildMarkID);
}
} // namespace

UserInfoData::LandList UserInfoData::LandsOnMaps() const
{
    const Ptr<KingdomData> kingdom = CurrKingdomData();
    LandList lands = kingdom ? kingdom->GetLandDataList() : LandList();
    for (const auto& [territoryID, land] : m_UserTerrKingdomLandDataDict)
        lands.push_back(land);
    return lands;
}

UserInfoData::LandList UserInfoData::LandsEverywhere() const
{
    LandList lands = LandsOnMaps();
    const LandList copies = m_KingdomActionData->LandCopies();
    lands.insert(lands.end(), copies.begin(), copies.end());
    return lands;
}

// ---- Changing a holding's name or its shield against attacks

void UserInfoData::ChangeTerritoryName(int64_t territoryID, const std::string& name)
{
    if (const Edit<TerritoryData> holding = CurrTerritoryData(); holding && territoryID == m_CurrTerritoryID)
        holding->m_NameValue = AsNameValue(name);
    for (const Edit<KingdomLandData> land : LandsOnMaps())
        if (land->m_TerritoryID == territoryID)
            land->Rename(name);
    Edit(m_KingdomActionData)->UpdateTerrName(territoryID, name);
    TerritoryInfoUpdatedCallBack.Raise();
}

void UserInfoData::ChangeTerritoryState(int64_t territoryID, KingdomLandState state, DateTime startTime,
                                        int64_t durationTime)
{
    for (const Edit<KingdomLandData> land : LandsEverywhere())
        if (land->m_TerritoryID == territoryID)
            land->SetState(state, startTime, durationTime);
    if (const Edit<TerritoryData> holding = CurrTerritoryData(); holding && territoryID == m_CurrTerritoryID)
    {
        holding->m_KingdomLandState = state;
        holding->m_StateStartTime = startTime;
        holding->m_StateDurationTime = durationTime;
        if (state == KingdomLandState::Normal)
            holding->RemoveItemUsingData(ShopItemType::TerritoryProtection);
    }
    TerritoryInfoUpdatedCallBack.Raise();
}

// ---- Changing the player's name, symbol and reputation

void UserInfoData::ChangeUserNickName(const std::string& nickName)
{
    m_NickName = nickName;
    for (const Edit<KingdomLandData> land : LandsOnMaps())
        if (land->IsMine())
            land->m_UserNickName = nickName;
    for (const Edit<ArmyBaseLandData> base : m_ArmyBaseData->GetArmyBaseDataList())
        if (base->IsMine())
            base->m_UserNickName = nickName;
    Edit(m_KingdomActionData)->UpdateUserNickName();
    UserInfoDataUpdatedCallBack.Raise();
    if (const Ptr<TerritoryData> holding = CurrTerritoryData())
        holding->TerritoryBuildingStatusChangedCallBack.Raise();
}

void UserInfoData::ChangeUserSymbolData(int markID, int markColor, int flagID, int flagColor)
{
    m_MarkID = markID;
    m_MarkColorID = markColor;
    m_FlagID = flagID;
    m_FlagColorID = flagColor;
    if (const Ptr<TerritoryData> holding = CurrTerritoryData())
        holding->TerritoryBuildingStatusChangedCallBack.Raise();
}

void UserInfoData::ExtractReputationData(const Json& reply)
{
    const int64_t title = NewValue(reply, "ReputationNameFmID", m_ReputationNameFmID);
    m_ReputationValue = NewValue(reply, "ReputationValue", m_ReputationValue);
    m_ReputationNameFmID = title;
    for (const Edit<KingdomLandData> land : LandsOnMaps())
        if (land->IsMine())
            SignAsMine(*land);
    UserInfoDataUpdatedCallBack.Raise();
}

// ---- Changes in guilds and in the player's family

void UserInfoData::ChangeUserGuild(const GuildBaseData* guild)
{
    const int64_t guildID = guild ? guild->m_GuildID : GuildBaseData::NO_GUILD;
    for (const Edit<KingdomLandData> land : LandsOnMaps())
        if (land->IsMine() && land->m_UserGuildID != guildID)
        {
            land->m_UserGuildID = guildID;
            land->m_UserGuildName = guild ? guild->m_GuildName : "";
            land->m_UserGuildMarkID = guild ? guild->m_GuildMarkID : -1;
            land->m_UserGuildBankruptcy = guild && guild->m_IsBankruptcy;
            // The type of the guild's statue. It isn't known until the guild's buildings are loaded.
            land->m_UserGuildBuildingType = -1;
        }
    UserInfoDataUpdatedCallBack.Raise();
}

void UserInfoData::ChangeUserGuildName(int64_t guildID, const std::string& guildName)
{
    ChangeSigns(*this, LandsOnMaps(), guildID, [&](std::string& name, int&) { name = guildName; });
    UserInfoDataUpdatedCallBack.Raise();
}

void UserInfoData::ChangeUserGuildMark(int64_t guildID, int guildMark)
{
    ChangeSigns(*this, LandsOnMaps(), guildID, [=](std::string&, int& mark) { mark = guildMark; });
    UserInfoDataUpdatedCallBack.Raise();
}

void UserInfoData::ChangeUserGuildStatue(int64_t guildID, int guildBuildingType)
{
    for (const Edit<KingdomLandData> land : LandsOnMaps())
        if (land->m_UserGuildID == guildID)
            land->m_UserGuildBuildingType = guildBuildingType;
    UserInfoDataUpdatedCallBack.Raise();
}

void UserInfoData::ChangeFamilyStateData(int64_t userID, FamilyState state)
{
    for (const Edit<KingdomLandData> land : LandsOnMaps())
        if (land->m_UserID == userID)
            land->m_FamilyState = state;
    if (const Edit<MemberData> member = Guilds().GetGuildMemberData(userID))
        member->m_FamilyState = state;
    if (const Edit<TerritoryData> holding = CurrTerritoryData())
        holding->ChangeFamilyStateData(userID, state);
}

void UserInfoData::ChangeFamilyStateData(const std::string& nickName, FamilyState state)
{
    for (const Edit<KingdomLandData> land : LandsOnMaps())
        if (land->m_UserNickName == nickName)
            land->m_FamilyState = state;
    if (const Edit<MemberData> member = FirstWith(Guilds().GetGuildMemberDataList(), &MemberData::m_NickName, nickName))
        member->m_FamilyState = state;
    if (const Edit<TerritoryData> holding = CurrTerritoryData())
        holding->ChangeFamilyStateData(nickName, state);
}

// ---- Names in story texts

std::string UserInfoData::GetVNReplacedString(const std::string& before) const
{
    return WithNames(*this, before, "{0}");
}

std::string UserInfoData::GetVNContentsReplacedString(const std::string& before) const
{
    return WithNames(*this, before, "[FF9C00]{0}[-]");
}

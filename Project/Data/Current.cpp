#include "Project/Data/Current.h"

#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"

UserInfoData& User()
{
    return *DM::Inst().UserInfoData();
}

Ptr<TerritoryData> CurrTerritory()
{
    return User().CurrTerritoryData();
}

KingdomActionData& AllMarches()
{
    return *User().m_KingdomActionData;
}

GuildData& Guilds()
{
    return DM::Inst().GuildData();
}

VisualNovelDataMgr& Stories()
{
    return DM::Inst().VNDataMgr();
}

const ManageInfoData& Tuning()
{
    return *DM::Inst().ManageData();
}

const GuildCodeData& GuildTable()
{
    return *DM::Inst().GuildCodeData();
}

ConfigData& Config()
{
    return DM::Inst().ConfigData();
}

#include "Project/Data/Current.h"

#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

const UserInfoData& User()
{
    return *DM::Inst().UserInfoData();
}

Ptr<TerritoryData> CurrTerritory()
{
    return User().CurrTerritoryData();
}

const KingdomActionData& AllMarches()
{
    return *User().m_KingdomActionData;
}

const GuildData& Guilds()
{
    return DM::Inst().GuildData();
}

const VisualNovelDataMgr& Stories()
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

void StepModels()
{
    // The updates below may replace the player's data in `DM`. `user` keeps the old data alive until they are done.
    const Ptr<UserInfoData> user = DM::Inst().UserInfoData();
    const Edit<TerritoryData> holding = user->CurrTerritoryData();
    if (!holding)
        return;
    holding->Update();
    user->m_KingdomActionData->Update();
    EditGuilds().MyGuildUpdate();
}

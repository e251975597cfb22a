/*
 * Hands out writable references to the shared model; guilds and stories go through EditDM because
 * DM's writable overloads need a non-const object.
 */
#include "Project/Data/Edit.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"

DM& EditDM()
{
    return App().Single<DM>();
}

UserInfoData& EditUser()
{
    return *Edit(DM::Inst().UserInfoData());
}

KingdomActionData& EditMarches()
{
    return *Edit(User().m_KingdomActionData);
}

GuildData& EditGuilds()
{
    return EditDM().GuildData();
}

VisualNovelDataMgr& EditStories()
{
    return EditDM().VNDataMgr();
}

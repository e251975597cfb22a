#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseUI.h"

#include "Engine/Core/Format.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseLandUI.h"
#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseRouteUI.h"

using GLEnum::KingdomLandType;

namespace
{
std::string_view TemplateOf(KingdomLandType type)
{
    return type == KingdomLandType::ArmyBaseCapital      ? "Prefabs/ArmyBaseScene/LandCapital"
           : type == KingdomLandType::ArmyBaseStronghold ? "Prefabs/ArmyBaseScene/LandStronghold"
                                                         : "Prefabs/ArmyBaseScene/LandBase";
}

std::pair<int64_t, int> OwnGuild()
{
    if (!Guilds().HasJoinedGuild())
        return {GuildBaseData::NO_GUILD, 0};
    const MyGuildData& guild = *Guilds().MyGuild();
    return {guild.m_GuildID, guild.m_MemberCount};
}
} // namespace

void ArmyBaseUI::OnCreate()
{
    const UserInfoData& user = User();
    m_KingdomID = user.m_ArmyBaseData->KingdomID();
    for (const Ptr<ArmyBaseLandData>& land : user.m_ArmyBaseData->GetArmyBaseDataList())
    {
        const Ref<SceneObject> tile = Node().Find("LandUI")->Load(TemplateOf(land->m_LandType));
        tile->SetName(Format("Land{0:D2}", int(m_LandUIs.size())));
        tile->SetPosition({float(land->UIX()), float(land->UIY())});
        m_LandUIs[land->LandID()] = tile->Add<ArmyBaseLandUI>();
    }
    m_ArmyBaseRouteUI = Node().Find("RouteUI")->Add<ArmyBaseRouteUI>();
    UpdateLandUIData();
    UpdateActionUI();

    const GuildData& guilds = Guilds();
    m_Guild = OwnGuild();
    for (const Event<>* change : {&user.TerritoryInfoUpdatedCallBack, &user.UserInfoDataUpdatedCallBack})
        change->Add(HANDLER(UpdateLandUI));
    for (const Event<>* change :
         {&guilds.MyGuildDataResetCallBack, &guilds.MyGuildDataChangeCallBack, &guilds.MyGuildDataUpdateCallBack})
        change->Add(HANDLER(FollowGuild));
    user.ArmyBaseInfoUpdatedCallBack.Add(HANDLER(UpdateLandUIData));
    user.ActionDataUpdatedCallBack.Add(HANDLER(UpdateActionUI));
}

Ref<SceneObject> ArmyBaseUI::GetLandObject(int landID) const
{
    return m_LandUIs.contains(landID) ? Ref<SceneObject>(m_LandUIs.at(landID)->Node()) : nullptr;
}

void ArmyBaseUI::UpdateLandUIData()
{
    const ArmyBaseData& map = *User().m_ArmyBaseData;
    if (map.KingdomID() != m_KingdomID)
        return;
    for (const Ptr<ArmyBaseLandData>& land : map.GetArmyBaseDataList())
        if (m_LandUIs.contains(land->LandID()))
            m_LandUIs.at(land->LandID())->SetData(land, map.m_KingdomNotice);
}

void ArmyBaseUI::UpdateLandUI()
{
    for (const auto& [landID, tile] : m_LandUIs)
        tile->UpdateLandUIData();
}

// Requests the map again when the player or another member has joined or left the guild: whoever leaves a guild also
// leaves its army bases, and only members see how strong these bases are.
void ArmyBaseUI::FollowGuild()
{
    UpdateLandUI();
    const std::pair<int64_t, int> guild = OwnGuild();
    if (std::exchange(m_Guild, guild) != guild)
        HttpNetMgr().ArmyBaseAddrInfo(User().m_ArmyBaseData->CurrBaseWorldID(), -1, {});
}

void ArmyBaseUI::UpdateActionUI()
{
    const KingdomActionData& all = AllMarches();
    KingdomActionData::Marches marches;
    for (const int64_t id : all.GetCurArmyBaseActionIDList(m_KingdomID))
        marches.push_back(all.GetActionData(id));
    for (const int64_t id : all.GetCurArmyBaseEnemyIDList(m_KingdomID))
        marches.push_back(all.GetEnemyData(id));

    for (const auto& [landID, tile] : m_LandUIs)
        tile->UpdateActionUIData(marches);
    m_ArmyBaseRouteUI->CreateActionDataUI(marches);
}

#include "Project/Data/March/ActionDataSerializer.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Kingdom/LandReader.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"

using namespace GLEnum;

namespace
{
std::vector<int64_t> ReadIDs(const Json& data, std::string_view key)
{
    std::vector<int64_t> ids;
    for (const Json& id : data.GetList(key))
        ids.push_back(id.AsLong());
    return ids;
}

LandReader ReadEnd(const Json& data, KingdomLandData& land, const std::string& prefix)
{
    land.m_Kingdom = LandReader::ReadKingdom(data, prefix);
    land.m_LandIndex = data.GetEnum<KingdomLandIndex>(prefix + "KingdomLandID");
    land.m_LandType = data.GetEnum<KingdomLandType>(prefix + "KingdomLandType");
    land.m_LandNameValue = data.GetString(prefix + "KingdomLandNameValue");
    return LandReader(data, land, prefix).Holding().Holder().Guild();
}

Ptr<ActionData> ReadMarch(const Json& data, bool isEnemyData)
{
    const auto march = MakePtr<ActionData>();
    march->m_IsEnemyData = isEnemyData;
    march->m_ActionID = data.GetLong("ActionID");
    march->m_ActionType = data.GetEnum<KingdomActionType>("ActionType");
    march->m_ActionFlag = data.GetEnum<KingdomActionFlag>("ActionFlag");
    march->m_SubActionID = data.GetLong("SubActionID");
    march->m_InactiveFlag = data.GetEnum<KingdomInactiveFlag>("InactiveFlag");
    march->m_StartTime = GetTime(data, "StartTime");
    march->m_ReqTime = data.GetLong("ReqTime");
    march->m_RemainingReqTime = data.GetLong("RemainingReqTime");
    march->m_GoldCount = data.GetDouble("GoldCount");
    march->m_FoodCount = data.GetDouble("FoodCount");
    march->m_WoodCount = data.GetDouble("WoodCount");
    march->m_IronCount = data.GetDouble("IronCount");
    march->m_MasterHeroData = DM::Inst().GetHeroUnitData(data.GetInt("HeroMasterID"));
    march->m_CorpsFlagID = data.GetInt("CorpsFlagID");
    march->m_Value = data.GetString("Value");

    const LandReader start = ReadEnd(data, *Edit(march->m_StartLandData), "S_");
    const LandReader target = ReadEnd(data, *Edit(march->m_TargetLandData), "T_");
    if (isEnemyData)
    {
        start.Symbol().Family();
        return march;
    }
    start.Value();
    target.Value().Family();
    march->m_HeroHiredIDList = ReadIDs(data, "CorpsHeroList");
    return march;
}

KingdomActionData::Marches ReadMarches(const Json& reply, std::string_view key, bool isEnemyData)
{
    KingdomActionData::Marches marches;
    for (const Json& data : reply.GetList(key))
        marches.push_back(ReadMarch(data, isEnemyData));
    return marches;
}
} // namespace

namespace ActionDataSerializer
{
bool HasMarches(const Json& reply)
{
    return reply.Has("ActionIDList") || reply.Has("EnemyActionIDList") || reply.Has("ActionList") ||
           reply.Has("ActionEnemyList");
}

void DoJsonDeserialize(KingdomActionData& marches, const Json& reply)
{
    const std::vector<int64_t> ownIDs = ReadIDs(reply, "ActionIDList");
    const std::vector<int64_t> enemyIDs = ReadIDs(reply, "EnemyActionIDList");
    const KingdomActionData::Marches own = ReadMarches(reply, "ActionList", false);
    const KingdomActionData::Marches enemies = ReadMarches(reply, "ActionEnemyList", true);

    marches.UpdateActionData(ownIDs, enemyIDs);
    for (const Ptr<ActionData>& march : own)
        marches.AddActionData(march);
    for (const Ptr<ActionData>& march : enemies)
        marches.AddEnemyData(march);
}

void DoJsonDeserializeActionData(ActionData& march, const Json& data, bool isEnemyData)
{
    march = *ReadMarch(data, isEnemyData);
}
} // namespace ActionDataSerializer

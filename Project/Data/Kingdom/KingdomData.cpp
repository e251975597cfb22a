#include "Project/Data/Kingdom/KingdomData.h"

#include "Project/Data/Edit.h"

void KingdomData::AddLandData(const Ptr<KingdomLandData>& land)
{
    m_LandDataDict.Add(land->m_LandIndex, land, "KingdomData::AddLandData");
}

Ptr<KingdomLandData> KingdomData::GetLandData(GLEnum::KingdomLandIndex index) const
{
    return m_LandDataDict.Get(index, "KingdomData::GetLandData");
}

std::vector<Ptr<KingdomLandData>> KingdomData::GetLandDataList(GLEnum::KingdomLandType landType) const
{
    return Where(m_LandDataDict, [=](const KingdomLandData& land) { return land.m_LandType == landType; });
}

void KingdomData::Update() const
{
    for (const auto& [index, land] : m_LandDataDict)
        Edit(land)->Update();
}

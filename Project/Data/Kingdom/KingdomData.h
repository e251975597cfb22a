#pragma once
// A kingdom with its lands, in the order in which the server listed them. A new reply makes a new kingdom.

#include "Project/Data/Kingdom/KingdomLandData.h"

struct KingdomData : KingdomHeader
{
    bool HasNotice() const { return !m_KingdomNotice.empty(); }

    // Of a repeated index the first land stays.
    void AddLandData(const Ptr<KingdomLandData>& land);
    // The first warns when it misses, the second is silent.
    Ptr<KingdomLandData> GetLandData(GLEnum::KingdomLandIndex index) const;
    Ptr<KingdomLandData> GetLandDataAtIndex(GLEnum::KingdomLandIndex index) const { return m_LandDataDict.Get(index); }
    std::vector<Ptr<KingdomLandData>> GetLandDataList() const { return m_LandDataDict.Values(); }
    std::vector<Ptr<KingdomLandData>> GetLandDataList(GLEnum::KingdomLandType landType) const;

    // Each frame on the map.
    void Update() const;

    std::string m_KingdomMessage;
    int m_HellgateBuildingLevel = 0;

private:
    Store<GLEnum::KingdomLandIndex, KingdomLandData> m_LandDataDict;
};

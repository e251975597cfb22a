#pragma once
// A kingdom with its lands, in the order in which the server listed them. Loading a kingdom again makes a new object.

#include "Project/Data/Kingdom/KingdomLandData.h"

struct KingdomData : KingdomHeader
{
    bool HasNotice() const { return !m_KingdomNotice.empty(); }

    // Logs a warning and adds nothing if the kingdom already has a land with this index.
    void AddLandData(const Ptr<KingdomLandData>& land);
    // If the kingdom has no land with this index, both functions return null, but only `GetLandData` logs a warning.
    Ptr<KingdomLandData> GetLandData(GLEnum::KingdomLandIndex index) const;
    Ptr<KingdomLandData> GetLandDataAtIndex(GLEnum::KingdomLandIndex index) const { return m_LandDataDict.Get(index); }
    std::vector<Ptr<KingdomLandData>> GetLandDataList() const { return m_LandDataDict.Values(); }
    std::vector<Ptr<KingdomLandData>> GetLandDataList(GLEnum::KingdomLandType landType) const;

    // Called each frame on the kingdom's map. Checks for each land whether its shield has expired.
    void Update() const;

    std::string m_KingdomMessage;
    int m_HellgateBuildingLevel = 0;

private:
    Store<GLEnum::KingdomLandIndex, KingdomLandData> m_LandDataDict;
};

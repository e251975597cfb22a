#include "Project/Data/Hero/HeroCollectionData.h"

#include "Project/Data/Common/TableRow.h"
#include "Project/Data/DM.h"

HeroCollectionData::HeroCollectionData(const TableRow& row)
{
    READ_FIELDS(row, m_CollectionType, m_CollectionStep, m_TitleFmID, m_LevelLimit, m_CollectPoint);
}

int HeroCollectionData::CompareTo(const HeroCollectionData& other) const
{
    return Compare(std::tie(m_Complete, m_CollectionType, m_CollectionStep),
                   std::tie(other.m_Complete, other.m_CollectionType, other.m_CollectionStep));
}

std::vector<Ptr<HeroUnitData>> HeroCollectionData::GetCollectionHeroList() const
{
    return DM::Inst().GetCollectionHeroUnitList(m_CollectionType);
}

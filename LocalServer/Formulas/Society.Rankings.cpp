// The functions of the section "Rankings" in Society.h.

#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Economy.h"

namespace LocalServer
{
namespace
{
int64_t PointsOfLord(const Moment& moment, const Lord& lord, RankingType type)
{
    switch (type)
    {
    case RankingType::User: return RankScore(moment, lord);
    case RankingType::Castel: return PositionGrade(moment, lord);
    case RankingType::Collect: return lord.CollectionPoints;
    default: return CountOf(PersonaOf(moment, lord.ID).Points, type);
    }
}
} // namespace

Ranking::Ranking(const Moment& moment, RankingType type) : m_Type(type)
{
    if (type == RankingType::Guild)
        for (const auto& [id, guild] : moment.realm.Guilds)
        {
            m_Entries.push_back({id});
            for (const auto& [lordID, member] : guild.Members)
                m_Entries.back().points += RankScore(moment, Get(moment.realm.Lords, lordID));
        }
    else
        for (const auto& [id, lord] : moment.realm.Lords)
            m_Entries.push_back({id, PointsOfLord(moment, lord, type)});
    std::ranges::stable_sort(m_Entries, std::greater(), &Entry::points);
}

int64_t Ranking::PlaceOf(int64_t id) const
{
    const auto entry = std::ranges::find(m_Entries, id, &Entry::id);
    return entry == m_Entries.end() ? 0 : entry - m_Entries.begin() + 1;
}

int64_t Ranking::PointsOf(int64_t id) const
{
    const int64_t place = PlaceOf(id);
    return place ? m_Entries[place - 1].points : 0;
}

int64_t Ranking::RiseOf(const Moment& moment, int64_t lordID) const
{
    const int64_t* before = Find(PersonaOf(moment, lordID).Places, m_Type);
    return before ? *before - PlaceOf(lordID) : 0;
}

int PositionGrade(const Moment& moment, const Lord& lord)
{
    int grade = 0;
    for (const Holding* holding : moment.realm.HoldingsOf(lord))
        grade += moment.book.rules["GradeOfHoldings"][NameOf(holding->Kind)].AsInt();
    return lord.IsReal ? std::min(grade, HIGHEST_GRADE) : 0;
}
} // namespace LocalServer

#include "Project/Data/Common/IHolding.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"

#include <tuple>

int Standing::CompareTo(const Standing& other) const
{
    const auto key = [](const Standing& s)
    {
        return std::tuple(s.status != GLEnum::BuildingStatus::Building, s.status != GLEnum::BuildingStatus::Completed,
                          !s.canAdvance, s.level);
    };
    return Compare(key(*this), key(other));
}

const IHolding* CurrentHolding()
{
    return User().m_CurrHolding.Get();
}

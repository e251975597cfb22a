#pragma once
// What the client knows of the signed-in player. It is replaced whole at each sign-in and sign-out.

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"

#include <set>
#include <string>

class IHolding;

struct UserInfoData
{
    bool IsCollectionCollectionData(int type, int step) const { return m_CollectionDataSet.contains({type, step}); }

    int64_t m_UserID = 0;
    std::string m_NickName;
    std::string m_EmailAddr;
    DateTime m_KingdomCrackStartTime;
    std::set<std::pair<int, int>> m_CollectionDataSet; // the collected steps of hero collections: type, step
    Ptr<IHolding> m_CurrHolding;
};

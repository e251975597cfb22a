#include "Project/Scenes/MainUI/MainUIPart.h"

#include "Project/Data/DM.h"

void MainUIPart::SetHolding(const Ptr<TerritoryData>& holding)
{
    StopListening();
    m_Holding = holding;
    m_User = holding ? DM::Inst().UserInfoData() : nullptr;
    OnHoldingChanged();
}

// A handler keeps its owner's memory, and the owner keeps the holding: left alone, neither would ever be freed.
void MainUIPart::OnDestroy()
{
    StopListening();
}

void MainUIPart::StopListening()
{
    for (const std::function<void()>& remove : std::exchange(m_Removals, {}))
        remove();
}

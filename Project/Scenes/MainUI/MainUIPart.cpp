#include "Project/Scenes/MainUI/MainUIPart.h"

#include "Project/Data/DM.h"

void MainUIPart::SetHolding(const Ptr<TerritoryData>& holding)
{
    StopListening();
    m_Holding = holding;
    m_User = holding ? DM::Inst().UserInfoData() : nullptr;
    OnHoldingChanged();
}

// The holding may exist longer than this part, so remove the part's handlers from the holding's events.
void MainUIPart::OnDestroy()
{
    StopListening();
}

void MainUIPart::StopListening()
{
    for (const std::function<void()>& remove : std::exchange(m_Removals, {}))
        remove();
}

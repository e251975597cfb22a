#include "Programs/Support/Samples.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Kingdom/KingdomAddressData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Popup/Lands/QuickMovePopup/QuickMovePopup.h"
#include "Project/Popup/Marches/DispatchActionPopup/DispatchActionPopup.h"
#include "Project/Popup/Marches/ForceDetailPopups/ForceDetailPopups.h"
#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"
#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"

using GLEnum::KingdomActionType;
using Samples::Show;

namespace
{
Ptr<KingdomData> HomeKingdom()
{
    const auto isAnswered = std::make_shared<bool>();
    HttpNetMgr().KingdomInfo(CurrTerritory()->m_KingdomID, [isAnswered] { *isAnswered = true; });
    while (!*isAnswered)
        App().Step(0);
    return User().CurrKingdomData();
}

using Which = std::function<bool(const KingdomLandData&)>;

Ptr<KingdomLandData> LandThat(const Which& fits)
{
    for (const Ptr<KingdomLandData>& land : HomeKingdom()->GetLandDataList())
        if (fits(*land))
            return land;
    throw std::logic_error("the kingdom has no such land");
}

bool IsNeighbor(const KingdomLandData& land)
{
    return land.IsTerritory() && !land.IsEmpty() && !land.IsMine() && land.m_UserGuildID > 0;
}

std::function<void()> LandInfo(Which fits)
{
    return [=]
    {
        const Ptr<KingdomLandData> land = LandThat(fits);
        Show<KingdomLandInfoPopup>().m_SelectedLandData = land;
    };
}

void SetUpAttack()
{
    const Ptr<KingdomLandData> land = LandThat(IsNeighbor);
    KingdomActionPopup& popup = Show<KingdomActionPopup>();
    popup.m_SelectedLandData = land;
    popup.m_SelectedActionType = KingdomActionType::Attack;
}

template <class Popup>
void OfConvoy()
{
    const MutablePtr<KingdomActionReqData> march = MakePtr<KingdomActionReqData>();
    Edit(march)->m_ActionType = KingdomActionType::Convoy;
    Edit(march)->m_TargetLandData = LandThat(IsNeighbor);
    Edit(march)->SetStartTerritory(CurrTerritory());
    for (const Ptr<TerritoryHeroData>& hero : CurrTerritory()->GetActionHeroDataList(false))
        Edit(march)->RegisterCorpsHero(hero);
    Edit(march)->m_WoodCount = 1200;
    Show<Popup>().m_ActionReqData = march;
}

template <class Popup>
void OfGuest()
{
    Show<Popup>().m_DispatchHeroData = CurrTerritory()->GetDispatchDataList(false).at(0);
}

void GoTo()
{
    KingdomAddressData::SaveWorld(1, "Northern Steppe");
    KingdomAddressData::SaveKingdom(*HomeKingdom());
    KingdomAddressData::SaveLand(*LandThat(IsNeighbor));
    Show<QuickMovePopup>();
}

const Samples::List MARCHES({
    {"Popup/KingdomLandInfoPopup", LandInfo(IsNeighbor), "veteran"},
    {"Popup/KingdomLandInfoPopup.Camp", LandInfo(&KingdomLandData::IsCrack), "veteran"},
    {"Popup/KingdomLandInfoPopup.Village", LandInfo(&KingdomLandData::IsResourceVil), "veteran"},
    {"Popup/KingdomActionPopup", SetUpAttack, "veteran"},
    {"Popup/KingdomActionResPopup", OfConvoy<KingdomActionResPopup>, "veteran"},
    {"Popup/DispatchActionPopup", OfGuest<DispatchActionPopup>, "veteran"},
    {"Popup/KingdomActionDetailPopup", OfConvoy<KingdomActionDetailPopup>, "veteran"},
    {"Popup/DispatchDetailPopup", OfGuest<DispatchDetailPopup>, "veteran"},
    {"Popup/QuickMovePopup", GoTo, "veteran"},
});
} // namespace

#pragma once

#include "Project/Data/GLEnum/Popups.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"
#include "Project/Popup/Shrines/HellgateInfoPopup/HellgateExploreItemUI.h"

class PlainListUI;
struct TerritoryHeroData;

// A shrine's hell gate: what it is, its quests, and the parties that explore it.
class HellgateInfoPopup : public BuildingInfoPopupBase
{
public:
    using Tab = GLEnum::HellgateInfoType;

    HellgateInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::HellgateInfoPopup, int(Tab::Count)) {}

private:
    using Party = Ptr<ShrineExplorationInfoData>;

    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void AskForExplorations();
    void FollowExplorations();
    void ShowExplorations();

    void OnPartyAction(PartyAction action, const Party& party);
    void PickLeader(const Party& party);
    void NameLeader(int64_t explorationID, const Ptr<TerritoryHeroData>& hero);
    void ShowMembers(int64_t explorationID);

    Ref<PlainListUI> m_List;
};

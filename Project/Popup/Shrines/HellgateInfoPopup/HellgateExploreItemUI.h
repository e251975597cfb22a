#pragma once

#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Popup/List/RecyclerRow.h"

enum class PartyAction
{
    PickLeader,
    ShowMembers,
    Start,
    StartWithTooMany,
    Cancel,
    Claim,
    // Not a tap: the waiting time before the start of the exploration is over, so the popup must load the members
    // again.
    CountMembers
};

// The row of an exploration, with its description and possible rewards. The part below them shows the party of heroes.
// It is unfolded if there is a party, or if the player wants to form one.
class HellgateExploreItemUI : public RecyclerRow<ShrineExplorationInfoData>
{
public:
    Handler<PartyAction, const Ptr<ShrineExplorationInfoData>&> m_OnAction;

private:
    static constexpr size_t MAX_MEMBER = 10;

    void FindObjects() override;
    void SetUIData() override;
    void ShowRewards(const ShrineExplorationData& venture);
    void UpdateButtonUI();
    void Select(bool isSelected);
    void Unfold(bool isOpen);
    void ShowParty();
    void ShowRunButton();

    // The ID of the exploration for which the player wants to form a party of heroes, or -1.
    int64_t m_SelectedID = -1;
    bool m_IsUnfolded = false;
    // The heroes who are shown now: the leader, then the members.
    std::array<Ptr<ShrineExplorationInfoData::ExploreHeroData>, MAX_MEMBER + 1> m_Shown;
};

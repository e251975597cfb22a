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
    // No tap: the wait before the start is over.
    CountMembers
};

// One exploration: what it is and may bring, and under that its party, which unfolds when there is one to form.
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

    // The one that the player has unfolded, to give it a leader.
    int64_t m_SelectedID = -1;
    bool m_IsUnfolded = false;
    // The leader, and then the members.
    std::array<Ptr<ShrineExplorationInfoData::ExploreHeroData>, MAX_MEMBER + 1> m_Shown;
};

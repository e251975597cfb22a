#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Routine.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class QuestRewardsUI;
class View;
struct GuildQuestData;
struct GuildSubQuestData;

// The guild's quests, each with its missions under it. Every member sees the buttons; only a manager may use them.
class GuildQuestListPopup : public MainFramePopupBase
{
private:
    // A row of the list. If `mission` is null, the row is the heading of `quest`.
    struct Line
    {
        bool Equals(const Line& other) const;
        int GetHashCode() const;

        Ptr<GuildQuestData> quest;
        Ptr<GuildSubQuestData> mission;
    };
    using Mission = Ptr<GuildSubQuestData>;

    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void UpdateGuildQuest();
    void AskForNewWeek();
    void UpdateGuildQuestUI();
    void ShowLines();
    void FillQuest(const View& row, const Ptr<GuildQuestData>& quest);
    void FillMission(const View& row, const Mission& mission);

    void OfferChange(int questID);
    void OnAcceptBtnClick(const Mission& mission);
    void Accept(const Mission& mission);
    void OnRewardBtnClick(const Mission& mission, const Ref<QuestRewardsUI>& cells);
    void TakeReward(const Mission& mission, const Ref<QuestRewardsUI>& cells);
    Routine DelayRequestQuestList(float seconds);

    Ref<PlainListUI> m_List;
    std::vector<Ptr<Line>> m_Lines;
};

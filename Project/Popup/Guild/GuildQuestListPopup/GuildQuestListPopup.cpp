#include "Project/Popup/Guild/GuildQuestListPopup/GuildQuestListPopup.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Guild/GuildQuestData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/EachNewDay.h"
#include "Project/Popup/Common/QuestRewardsUI.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Guild/BuildingViews.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Screen.h"

using namespace HallViews;
using GLEnum::QuestEndType;
using GLEnum::QuestRewardType;
using enum Message;

namespace
{
constexpr size_t MOST_CELLS = 5;

bool CheckManagerRight()
{
    const bool isAllowed = Guilds().IsAllowAccess(GLEnum::GuildAuthorityType::Manager);
    if (!isAllowed)
        GL::Inst().ShowAlertPopup(GuildQuestAuthFailTitle, GuildQuestAuthFailMessage);
    return isAllowed;
}

std::string AmountOf(const CommonRewardBase& reward, bool isSigned, const std::string& unit = "")
{
    const std::string amount =
        StringUtil::GetCountString(QuestRewardsUI::COUNT_MAX, reward.RewardCount(), isSigned) + unit;
    return reward.RewardCount() < 0 ? StringUtil::Colored(CLConst::LACK_RESOURCES_COLOR, amount) : amount;
}

// The name of the member who loses contribution points when the mission is completed.
std::string MemberOf(const GuildSubQuestData& mission)
{
    const auto condition = mission.MissionData()->GetEndConditionData(QuestEndType::GuildMemberContribution);
    return condition ? Literal(mission.GetConditionData(condition->m_ID)) : StringUtil::GetNoInfoSimbol();
}

// The text for the kinds of reward that only guild missions give; nothing for other kinds.
std::optional<std::string> GuildRewardText(const GuildSubQuestData& mission, const CommonRewardBase& reward)
{
    const LocalStringManager& texts = LocalStringMgr();
    const auto ofBase = [&](Caption what)
    {
        return texts.GetButtonString(Caption::BaseRewardFormat, Tuning().RealWorldName(reward.m_RewardTarget),
                                     texts.GetButtonString(what)) +
               AmountOf(reward, true);
    };
    switch (reward.m_RewardType)
    {
    case QuestRewardType::GuildMemberContribution:
        return texts.GetButtonString(Caption::QuestRewardNameFormat,
                                     texts.GetButtonString(Caption::GuildMemberContribution, MemberOf(mission))) +
               AmountOf(reward, false);
    case QuestRewardType::GuildTogetherness: return AmountOf(reward, true, StringUtil::GetPercentSimbol());
    case QuestRewardType::BasePeopleMind: return ofBase(Caption::ArmyBaseSentiment);
    case QuestRewardType::BasePublicSecurity: return ofBase(Caption::ArmyBasePeace);
    case QuestRewardType::BaseProsperity: return ofBase(Caption::ArmyBaseProsperity);
    default: return std::nullopt;
    }
}
} // namespace

bool GuildQuestListPopup::Line::Equals(const Line& other) const
{
    return quest->m_QuestData == other.quest->m_QuestData && bool(mission) == bool(other.mission) &&
           (!mission || mission->m_MissionID == other.mission->m_MissionID);
}

int GuildQuestListPopup::Line::GetHashCode() const
{
    return quest->m_QuestData->m_ID;
}

void GuildQuestListPopup::InitScripts()
{
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], NoInfoQuestListMessage);
    MainFramePopupBase::InitScripts();
}

void GuildQuestListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::GuildQuestListPopup);
    m_CommonFrameUI->SetTipSpace(200);
    Guilds().MyGuildQuestUpdateCallBack.Add(HANDLER(UpdateGuildQuestUI));
    Guilds().MyGuildQuestDataUpdateCallBack.Add(HANDLER(ShowLines));
    Guilds().MyGuildDataChangeCallBack.Add(HANDLER(UpdateGuildQuest));
    CloseWithGuild(*this);
    UpdateGuildQuest();
    StartRoutine(this, EachNewDay(HANDLER(AskForNewWeek)));
}

// ---- The list of quests

void GuildQuestListPopup::UpdateGuildQuest()
{
    HttpNetMgr().GuildQuestList(Reply().Failed(HANDLER(ClosePopup)));
}

// Called at the start of each day. Loads the quests again, because only the server knows when a new week begins.
void GuildQuestListPopup::AskForNewWeek()
{
    HttpNetMgr().GuildQuestList(Reply().Unasked(HANDLER(AskForNewWeek)));
}

void GuildQuestListPopup::UpdateGuildQuestUI()
{
    m_Lines.clear();
    if (Guilds().MyGuild())
        for (const Ptr<GuildQuestData>& quest : Guilds().MyGuild()->GetGuildQuestDataList())
        {
            m_Lines.push_back(MakePtr<Line>(Line{quest, nullptr}));
            for (const Mission& mission : quest->SubQuestDataList())
                m_Lines.push_back(MakePtr<Line>(Line{quest, mission}));
        }
    ShowLines();
}

void GuildQuestListPopup::ShowLines()
{
    if (const Ptr<MyGuildData>& guild = Guilds().MyGuild())
        View(m_PopupPanelObj)
            .SetText("TogethernessLabel", Words(Caption::GuildTogetherness,
                                                StringUtil::GetPercentString(guild->m_Togetherness, 0, false, false)));
    ShowFilledRows(*m_List, "QuestItemUI", m_Lines,
                   [this](View row, const Ptr<Line>& line)
                   {
                       row.Show("Quest", !line->mission);
                       row.Show("Mission", bool(line->mission));
                       if (line->mission)
                           FillMission(row.At("Mission"), line->quest->GetSubQuestData(line->mission->m_MissionID));
                       else
                           FillQuest(row.At("Quest"), line->quest);
                   });
}

void GuildQuestListPopup::FillQuest(const View& row, const Ptr<GuildQuestData>& quest)
{
    const QuestData& data = *quest->m_QuestData;
    const GL::AtlasPtr atlas = GL::Inst().LoadResMgrQuestNBoardProfileAtlas();
    row.Get<Sprite>("ProfileSprite")
        ->SetSprite(atlas,
                    HasSprite(atlas, data.m_ProfileSprite) ? data.m_ProfileSprite : SNConst::GUILD_QUEST_DEFAULT);
    row.SetText("TitleLabel", data.Title());
    row.SetText("DescLabel", data.Description());
    row.Show("ChangeBtn", data.m_QuestType == GLEnum::QuestType::Guild);
    row.SetText("ChangeBtn/PriceLabel", StringUtil::GetCountString(GuildTable().m_QuestResetDiaCount));
    row.OnTap("ChangeBtn", {this, [this, id = data.m_ID] { OfferChange(id); }});
    const Mission first = quest->GetTopSubQuestData();
    row.Show("TimeLabel", first->MissionData()->m_ReqTime > 0);
    row.Get<CountdownUI>("TimeLabel")
        ->Start(first->m_MissionStartTime, first->MissionData()->m_ReqTime,
                first->IsTimeProgressive() ? HANDLER(ShowLines) : Handler<>());
}

void GuildQuestListPopup::FillMission(const View& row, const Mission& mission)
{
    QuestRewardsUI::Rewards rewards = mission->MissionData()->GetCommonRewardDataList();
    rewards.resize(std::min(rewards.size(), MOST_CELLS));
    const Ref<QuestRewardsUI> cells = row.Get<QuestRewardsUI>("RewardUI");
    cells->m_Wording = [mission](const CommonRewardBase& reward) { return GuildRewardText(*mission, reward); };
    row.Show("NoRewardLabel", rewards.empty());
    cells->SetData(std::move(rewards));
    row.SetText("TitleLabel", mission->MissionData()->Title());
    row.SetText("DescLabel", StringUtil::ProcessWidgetText(StringUtil::GetGuildQuestEndConditionString(*mission)));
    row.Show("Accept", mission->IsNew());
    row.Show("Progress", mission->IsOrdered());
    row.Show("Reward", mission->IsReward());
    row.Show("Invalid", mission->IsEnd() || (mission->IsInvalid() && !mission->IsFinish()));
    row.Show("Rewarded", mission->IsFinish());
    row.OnTap("Accept", {this, [this, mission] { OnAcceptBtnClick(mission); }});
    row.OnTap("Reward", {this, [this, mission, cells] { OnRewardBtnClick(mission, cells); }});
}

// ---- Changing and accepting quests, and taking rewards

void GuildQuestListPopup::OfferChange(int questID)
{
    using Result = GuildQuestResetCBData;
    const int price = GuildTable().m_QuestResetDiaCount;
    const auto change = [this, questID]
    {
        // A new week may have begun before the player confirmed. Then this quest may no longer exist.
        const auto isOfIt = [=](const Ptr<Line>& line) { return line->quest->m_QuestData->m_ID == questID; };
        if (std::ranges::none_of(m_Lines, isOfIt))
            return TellInvalidTarget();
        HttpNetMgr().GuildQuestReset(questID,
                                     WorksReply(&Result::ResetResCode, HANDLER(ShowLines),
                                                {{Result::RESET_FAIL_NOGUILD, GuildBuildingErrorNoGuild},
                                                 {Result::RESET_FAIL_LACK_DIAMOND, GuildBuildingErrorLackGuildDiamond},
                                                 {Result::RESET_FAIL_AUTH, GuildQuestAuthFailMessage},
                                                 {Result::RESET_FAIL_NEWQUEST, GuildQuestRefreshFailMessage}}));
    };
    if (!CheckManagerRight())
        return;
    if (Guilds().MyGuild()->GetGuildDiaCount() < price)
        return GL::Inst().ShowAlertPopup(GuildBuildingErrorTitle, GuildBuildingErrorLackGuildDiamond);
    Confirm(GuildQuestResetTitle, Words(GuildQuestResetMessage, price), {this, change});
}

void GuildQuestListPopup::OnAcceptBtnClick(const Mission& mission)
{
    if (!CheckManagerRight())
        return;
    if (!mission->MissionData()->HasEndCondition(QuestEndType::CallHellArmUnit))
        return Accept(mission);
    Confirm(QuestCallHellArmUnitTitle, QuestCallHellArmUnitConfirm, {this, [this, mission] { Accept(mission); }});
}

void GuildQuestListPopup::Accept(const Mission& mission)
{
    using Result = GuildQuestProgressOrderCBData;
    const auto onTaken = [mission]
    {
        if (mission->MissionData()->HasEndCondition(QuestEndType::CallHellArmUnit))
            User().KingdomActionDataUpdate();
    };
    HttpNetMgr().GuildQuestProgressOrder(mission->m_OrderedID, GLEnum::GuildQuestProgressType::Ordered,
                                         Reply(&Result::QuestResCode)
                                             .Then({this, onTaken})
                                             .Invalid({Result::QUEST_ORDER_FAIL_INVALID}, HANDLER(UpdateGuildQuest)));
}

void GuildQuestListPopup::OnRewardBtnClick(const Mission& mission, const Ref<QuestRewardsUI>& cells)
{
    if (!CheckManagerRight())
        return;
    std::vector<SpriteMessageData> lines;
    bool costsDiamonds = false, costsContribution = false;
    for (const Ptr<CommonRewardBase>& reward : mission->MissionData()->GetCommonRewardDataList())
    {
        const QuestRewardType type = reward->m_RewardType;
        lines.emplace_back(SNConst::GetQuestRewardIconSpriteName(type), 0.5f,
                           GuildRewardText(*mission, *reward).value_or(AmountOf(*reward, false)));
        costsDiamonds |=
            (type == QuestRewardType::Diamond || type == QuestRewardType::GuildDiamond) && reward->RewardCount() < 0;
        costsContribution |= type == QuestRewardType::GuildMemberContribution;
    }
    const Handler<> take{this, [this, mission, cells] { TakeReward(mission, cells); }};
    const Handler<> list{this, [lines, take] {
                             GL::Inst().ShowDetailConfirmPopup(GuildQuestResetTitle, GuildQuestEndConfirmMessage, lines,
                                                               OnYes(take));
                         }};
    if (costsDiamonds)
        Confirm(QuestRewardDiaConfirmTitle, QuestRewardDiaConfirmMessage, list);
    else if (costsContribution)
        Confirm(GuildQuestMemeberContributionTitle, GuildQuestMemeberContributionMsg, list);
    else
        list();
}

void GuildQuestListPopup::TakeReward(const Mission& mission, const Ref<QuestRewardsUI>& cells)
{
    using Result = GuildQuestProgressEndCBData;
    const auto onRewarded = [this, mission, cells]
    {
        if (cells)
            cells->ShowRewardEffect();
        m_List->StartRoutine(DelayRequestQuestList(
            QuestRewardsUI::EffectSeconds(mission->MissionData()->GetCommonRewardDataList().size())));
    };
    HttpNetMgr().GuildQuestProgressEnd(
        mission->m_OrderedID, Reply(&Result::QuestResCode)
                                  .Then({this, onRewarded})
                                  .Invalid({Result::QUEST_END_FAIL_INVALID}, HANDLER(UpdateGuildQuest))
                                  .Alert(Result::QUEST_END_FAIL_NOGUILD, InvalidTargetTitle, GuildBuildingErrorNoGuild,
                                         HANDLER(UpdateGuildQuest))
                                  .Alert(Result::QUEST_END_FAIL_AUTH, InvalidTargetTitle, GuildQuestAuthFailMessage)
                                  .Behind(Cover::Quiet));
}

Routine GuildQuestListPopup::DelayRequestQuestList(float seconds)
{
    co_await Seconds(seconds);
    UpdateGuildQuest();
}

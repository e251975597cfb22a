#include "Project/Popup/Quests/EventMainPopup/EventMainPopup.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Global/InAppLink.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Quests/WeekEventPopup/WeekEventPopup.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;

namespace
{
void CountDown(const View& label, Caption head, DateTime end, Handler<> onEnd = {})
{
    if (end == DateTime())
        return label.SetText("", DisplayText(head) + " —");
    const Ref<CountdownUI> countdown = label.Get<CountdownUI>();
    countdown->m_Wording = [head](int64_t seconds)
    { return DisplayText(head) + " " + StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(seconds)); };
    countdown->Until(end, std::move(onEnd));
}

class EventItemUI : public RecyclerRow<EventData::Event>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("InfoBtn", HANDLER(OnInfoBtnClick));
    }

    void SetUIData() override
    {
        const View view(Node());
        const EventType type = m_Data->m_EventType;
        view.Get<PopupCommonEventItemProfileUI>("ProfileUI")->SetData(m_Data);
        view.SetText("InfoLabel", m_Data->Description());
        view.SetText("InfoBtn", type == EventType::Purchase ? Caption::EventGo : Caption::EventDetail);

        const std::vector<std::string> weeks = DM::Inst().EventData()->GetActiveWeeklyEventIconName();
        const bool isWeekRunning = type == EventType::Weekly && !weeks.empty();
        view.SetSprite("WeekIcon", isWeekRunning ? weeks.front() : "");
        view.SetSprite("SubIcon", type == EventType::TimeLimit ? m_Data->m_IconSpriteName : "");
        view.Get<CountdownUI>("TimeLabel")->Stop();
        view.SetText("TimeLabel", isWeekRunning ? DisplayText(Caption::EventRunning) : "");
        if (type == EventType::Purchase)
            CountDown(view.At("TimeLabel"), Caption::EventEnd, CurrTerritory()->m_DoubleEventFlagResetStartTime);
        else if (type == EventType::TimeLimit && m_Data->m_DurationTime != -1)
            ShowTimeLimit(view.At("TimeLabel"));
    }

    void ShowTimeLimit(const View& label)
    {
        const double length = double(m_Data->m_DurationTime);
        const DateTime now = TimeMgr().ServerTime();
        const DateTime start = now + TimeMgr().GetEventRemainTime(m_Data->m_StartTime, length);
        const DateTime end = TimeMgr().GetEventCompleteTime(m_Data->m_StartTime, length);
        if (start > now)
            CountDown(label, Caption::EventStart, start, HANDLER(SetUIData));
        else if (end > now)
            CountDown(label, Caption::EventEnd, end, HANDLER(SetUIData));
        else if (length > 0)
            label.SetText("", Caption::EventFinish);
    }

    void OnInfoBtnClick()
    {
        if (m_Data->m_EventType == EventType::Weekly)
            PopupMgr().ShowPopup<WeekEventPopup>();
        else if (m_Data->m_EventType == EventType::Purchase)
            GL::Inst().OnScreenAsked.Raise({.screen = InAppLink::Screen::Shop, .tab = ShopItemTabType::Cash});
        else
            GL::Inst().OpenCustomURL(m_Data->m_URLScheme, LinkSource::Server);
    }
};
} // namespace

void EventMainPopup::InitScripts()
{
    const View view = Contents();
    CountDown(view.At("EarthquakeLabel"), Caption::EventNextEarthquake, User().m_KingdomCrackStartTime);
    CountDown(view.At("DiaEventLabel"), Caption::EventNextDiaDouble, CurrTerritory()->m_DoubleEventFlagResetStartTime);
    m_List = PlainListUI::On(view["ListUI"]);
    MiniFramePopupBase::InitScripts();
}

void EventMainPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTabTitle(PopupType::QuestListPopup, int(QuestListType::Event)));
    CurrTerritory()->ItemUsingDataUpdatedCallBack.Add(HANDLER(SetEventList));
    SetEventList();
}

void EventMainPopup::SetEventList()
{
    m_List->Show<EventItemUI>("EventItemUI", DM::Inst().EventData()->GetEventDataList());
}

void EventMainPopup::DestroyPopup()
{
    Config().SetEventLastCode();
    LordNews::Inst().Seen.Raise(LordNews::Novelty::Event);
    MiniFramePopupBase::DestroyPopup();
}

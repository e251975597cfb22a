#include "Project/Popup/Quests/WeekEventPopup/WeekEventDetailPopup.h"

#include "Project/Data/DM.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Common/View.h"

constexpr size_t MOST_EVENTS = 3;
constexpr float ITEM_X_GAP = 180;

void WeekEventDetailPopup::InitScripts()
{
    const View view = Contents();
    const size_t count = std::min(m_Weekly->m_WeeklyEventIDList.size(), MOST_EVENTS);
    std::string descriptions;
    view.Repeat("Profile", count, {},
                [&](View cell, size_t index)
                {
                    const auto event = DM::Inst().EventData()->GetWeeklyEventData(m_Weekly->m_WeeklyEventIDList[index]);
                    cell[""]->SetX((float(index) - float(count - 1) / 2) * ITEM_X_GAP);
                    cell.Get<PopupCommonEventItemProfileUI>()->SetData(event);
                    if (event)
                        descriptions += (descriptions.empty() ? "" : "\n") + event->Description();
                });
    view.SetText("MsgLabel", descriptions);
    view.OnTap("OK", HANDLER(ClosePopup));
    MiniFramePopupBase::InitScripts();
}

void WeekEventDetailPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(Words(Caption::EventWeek, StringUtil::GetOderText(m_Weekly->m_WeeklyID)));
}

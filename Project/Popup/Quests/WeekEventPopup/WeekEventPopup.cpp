#include "Project/Popup/Quests/WeekEventPopup/WeekEventPopup.h"

#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Quests/WeekEventPopup/WeekEventDetailPopup.h"

namespace
{
class WeekEventItemUI : public RecyclerRow<EventData::Weekly>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("DetailBtn",
                           {this, [this] { PopupMgr().ShowPopup<WeekEventDetailPopup>()->m_Weekly = m_Data; }});
    }

    void SetUIData() override
    {
        std::string titles;
        for (const int id : m_Data->m_WeeklyEventIDList)
            if (const Ptr<EventData::WeeklyEvent> event = DM::Inst().EventData()->GetWeeklyEventData(id))
                titles += (titles.empty() ? "" : "+") + event->Title();

        const View view(Node());
        view.SetSprite("Banner", m_Data->m_ProfileSpriteName);
        view.SetText("MainLabel", m_Data->Title());
        view.SetText("SubLabel", titles);
        view.Show("BlockBGSprite", !m_Data->IsProgress());
        view.Show("DetailBtn", !m_Data->m_WeeklyEventIDList.empty());
    }
};
} // namespace

void WeekEventPopup::SetCommonFrameUIData()
{
    const View view = Contents();
    view.SetText("TipUI", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::WeekEventPopup, 0));
    PlainListUI::On(view["ListUI"])->Show<WeekEventItemUI>("WeekItem", DM::Inst().EventData()->GetWeeklyDataList());
}

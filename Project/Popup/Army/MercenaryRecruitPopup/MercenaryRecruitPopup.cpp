#include "Project/Popup/Army/MercenaryRecruitPopup/MercenaryRecruitPopup.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Popup/Army/ArmUnitDrillPopup/ArmUnitDrillPopup.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
class MercenaryItemUI : public RecyclerRow<ArmUnitData>
{
public:
    Ptr<TerritoryData> m_Village;
    Handler<const Ptr<ArmUnitData>&> m_OnRecruit;

private:
    void SetUIData() override
    {
        const View view = Node();
        const auto portrait = view.Get<PopupCommonArmUnitProfileUI>("Portrait");
        portrait->SetData(m_Data, m_Village);
        portrait->OpenProfileOnTap();
        view.SetText("DescLabel", m_Data->Description());
        view.OnTap("Recruit", {this, [this] { m_OnRecruit(m_Data); }});
    }
};
} // namespace

void MercenaryRecruitPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::MercenaryRecruitPopup, 1);
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], NoDrillableArmUnit);
    ShowUnits();
}

void MercenaryRecruitPopup::ShowUnits()
{
    m_List->Show<MercenaryItemUI>("MercenaryItemUI", DM::Inst().GetArmUnitList(GLEnum::ArmCategoryType::Mercenary),
                                  [this](MercenaryItemUI& row)
                                  {
                                      row.m_Village = m_CorpsTerritoryData;
                                      row.m_OnRecruit = HANDLER(ChooseCount);
                                  });
}

void MercenaryRecruitPopup::ChooseCount(const Ptr<ArmUnitData>& unit)
{
    const auto popup = PopupMgr().ShowPopup<ArmUnitDrillPopup>();
    popup->m_ArmUnitData = unit;
    popup->m_Village = m_CorpsTerritoryData;
    popup->m_ArmUnitDrillCallBack = {this, [this, unit](int64_t count) { Recruit(*unit, count); }};
}

void MercenaryRecruitPopup::Recruit(const ArmUnitData& unit, int64_t count)
{
    using Result = KingdomVilRecruitCBData;
    const Handler<> giveUp = {this, [this]
                              {
                                  ClosePopup();
                                  m_OnFailed.CallIfAlive();
                              }};
    HttpNetMgr().KingdomVilRecruit(m_KingdomLandData->m_Kingdom.m_KingdomID, m_KingdomLandData->m_LandIndex,
                                   unit.m_UnitType, count, m_CorpsTerritoryData,
                                   Reply(&Result::RecruitResCode)
                                       .Then(HANDLER(ShowUnits))
                                       .Failed(giveUp)
                                       .Invalid({Result::RECRUIT_FAIL_OTHERS, Result::RECRUIT_FAIL_UNITTYPE}, giveUp)
                                       .Alert(Result::RECRUIT_FAIL_RESCOUNT, LackResourcesTitle, LackResourcesMessage));
}

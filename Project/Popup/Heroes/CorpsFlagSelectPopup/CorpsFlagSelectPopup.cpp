#include "Project/Popup/Heroes/CorpsFlagSelectPopup/CorpsFlagSelectPopup.h"

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsProfileUI.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr Vec2 FLAG_STEP{96, -100};
constexpr size_t FLAGS_IN_A_LINE = 5;
} // namespace

void CorpsFlagSelectPopup::InitScripts()
{
    View(m_PopupPanelObj).OnTap("OK", HANDLER(OnOKBtnClick));
    Select(m_SelectableFlagIDList.at(0));
    MiniFramePopupBase::InitScripts();
}

void CorpsFlagSelectPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(DisplayText(Caption::SelectCorpsFlag));
}

void CorpsFlagSelectPopup::Select(int flagID)
{
    m_CurrCorpNum = flagID;
    const View view = Contents();
    view.Get<PopupCommonCorpsProfileUI>("Result")->SetFlag(flagID);
    const auto fill = [this](View cell, size_t index)
    {
        const int flag = m_SelectableFlagIDList[index];
        cell.SetSprite("Icon", SNConst::GetCorpFlagSpriteName(flag));
        cell.Show("Chosen", flag == m_CurrCorpNum);
        cell.OnTap("", {this, [this, flag] { Select(flag); }});
    };
    view.Repeat("Flag", m_SelectableFlagIDList.size(), FLAG_STEP, fill, FLAGS_IN_A_LINE);
}

void CorpsFlagSelectPopup::OnOKBtnClick()
{
    Report(m_SelectCorpFlagCallBack, m_CurrCorpNum);
    HidePopup();
}

#include "Project/Popup/Common/PopupCommonFrameUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/TabRowUI.h"
#include "Project/Popup/Common/View.h"

Ref<SceneObject> PopupCommonFrameUI::LoadTemplate(SceneObject& popupPanel, FrameKind kind)
{
    return popupPanel.Load("Prefabs/Popup/Common/Common" + NameOf(kind) + "FrameUI");
}

void PopupCommonFrameUI::FindParts(std::string_view titleUI, std::string_view tabUI, std::string_view tipUI,
                                   std::string_view closeBtn)
{
    m_TitleUIObj = Node().Find(titleUI);
    m_TabUIObj = Node().Find(tabUI);
    m_TipUIObj = Node().Find(tipUI);
    m_CloseBtnObj = Node().Find(closeBtn);
    View(m_CloseBtnObj).OnTap({}, HANDLER(OnCloseBtnClick));
    if (m_TipUIObj)
        m_TipLabel = m_TipUIObj->Find<Label>("LabelOffset/TipLabel");
    if (m_TabUIObj)
        m_TabRow = AddTabRow(m_TabUIObj, HANDLER(OnTabBtnClick));
}

Ref<TabRowUI> PopupCommonFrameUI::AddTabRow(const Ref<SceneObject>& tabUI, Handler<int> onClick) const
{
    return tabUI->Add<TabRowUI>(
        [&](TabRowUI& row)
        {
            row.m_TabBtnClickCallBack = std::move(onClick);
            row.m_FontScale = m_Kind >= FrameKind::Mini ? TabRowUI::SMALL_FONT_SCALE : 1;
        });
}

void PopupCommonFrameUI::SetTexts(GLEnum::PopupType type, int tabCount)
{
    const LocalStringManager& texts = LocalStringMgr();
    SetTitle(texts.GetPopupTitle(type));
    SetTip(texts.GetPopupTipString(type, 0));
    std::vector<std::string> titles;
    for (int tab = 0; tab < tabCount; ++tab)
        titles.push_back(texts.GetPopupTabTitle(type, tab));
    SetTabTitles(titles);
}

void PopupCommonFrameUI::SetTitle(std::string_view title)
{
    if (!m_TitleUIObj)
        return;
    m_TitleUIObj->Find<Label>("LabelOffset/TitleLabel")->SetText(title);
    FitTitle();
}

void PopupCommonFrameUI::SetTip(std::string_view tip)
{
    if (m_TipLabel)
        m_TipLabel->SetText(tip);
}

void PopupCommonFrameUI::StretchTip(float barWidth, float labelWidth)
{
    GL::StretchUIWidget(*m_TipUIObj->Find<Widget>("BGSprite"), barWidth);
    m_TipWidth = labelWidth;
    SetTipSpace(m_TipSpace);
}

void PopupCommonFrameUI::SetTipSpace(float space)
{
    m_TipSpace = space;
    if (m_TipLabel)
        GL::StretchUIWidget(*m_TipLabel, m_TipWidth - space);
}

void PopupCommonFrameUI::SetActiveTip(bool active)
{
    if (m_TipUIObj)
        m_TipUIObj->SetActive(active);
}

void PopupCommonFrameUI::SetActiveTipContents(bool active)
{
    if (!m_TipUIObj)
        return;
    m_TipUIObj->Find("TipMarkSprite")->SetActive(active);
    m_TipLabel->Node().SetActive(active);
}

void PopupCommonFrameUI::SetActiveCloseBtn(bool active)
{
    m_CloseBtnObj->SetActive(active);
}

void PopupCommonFrameUI::SetTabTitles(const std::vector<std::string>& titles)
{
    if (m_TabRow)
        m_TabRow->SetTabTitles(titles);
}

void PopupCommonFrameUI::SetActiveTab(int tabIndex)
{
    if (m_TabRow)
        m_TabRow->SetActiveTab(tabIndex);
}

void PopupCommonFrameUI::ActivateNewMark(int tabIndex, bool active)
{
    if (m_TabRow)
        m_TabRow->ActivateNewMark(tabIndex, active);
}

Ref<Sprite> PopupCommonFrameUI::GetActivateNewMarkSprite(int tabIndex) const
{
    return m_TabRow ? m_TabRow->GetActivateNewMarkSprite(tabIndex) : nullptr;
}

#include "Project/Popup/Account/ProvisionPopup/ProvisionPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/View.h"

void ProvisionPopup::InitScripts()
{
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset/Anchor_M");
    m_PolicyUIObj = contents->Find("PolicyUI");
    m_PrivacyUIObj = contents->Find("PrivacyUI");

    const ManageInfoData& terms = Tuning();
    SetUpSection(*m_PolicyUIObj, terms.PolicyTitle(), terms.PolicyContents(), m_PopupPanel->Depth() + 1);
    SetUpSection(*m_PrivacyUIObj, terms.PrivacyTitle(), terms.PrivacyContents(), m_PopupPanel->Depth() + 2);
    View(m_PolicyUIObj).OnTap("CheckBtn/BGSprite", HANDLER(OnPolicyCheckClick));
    View(m_PrivacyUIObj).OnTap("CheckBtn/BGSprite", HANDLER(OnPrivacyCheckClick));

    contents->Find("Close")->SetActive(m_AlreadyAgree);
    View(contents).SetText("Close", Caption::Close);
    View(contents).OnTap("Close", HANDLER(OnCloseBtnClick));

    SetUpdateUIData();
    MiniFramePopupBase::InitScripts();
}

void ProvisionPopup::SetUpSection(const SceneObject& section, const std::string& title, const std::string& contents,
                                  int depth)
{
    section.Find<Label>("Title/LabelOffset/TitleLabel")->SetText(title);
    section.Find<Label>("CheckBtn/LabelOffset/TitleLabel")->SetText(DisplayText(Caption::Agree));
    section.Find("CheckBtn")->SetActive(!m_AlreadyAgree);

    const Ref<SceneObject> page = section.Find("Contents/ContentsPanel");
    const Ref<Label> text = page->Find<Label>("LabelOffset/ContentsLabel");
    text->SetText(contents);
    page->Find<Widget>("BGSprite")->SetHeight(text->Height());
    page->Get<Panel>()->SetDepth(depth);
    page->Get<ScrollView>()->ResetPosition();
}

void ProvisionPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ProvisionPopup);
}

void ProvisionPopup::Toggle(bool& isAgreed)
{
    isAgreed = !isAgreed;
    SetUpdateUIData();
}

void ProvisionPopup::SetUpdateUIData()
{
    m_PolicyUIObj->Find("CheckBtn/Check/FGSprite")->SetActive(m_IsPolicyAgreed);
    m_PrivacyUIObj->Find("CheckBtn/Check/FGSprite")->SetActive(m_IsPrivacyAgreed);
    if (!IsProvisionAgreed())
        return;
    Config().SetPolicyVersion(Tuning().m_PolicyVersion);
    ClosePopup();
}

void ProvisionPopup::HidePopup()
{
    if (m_AlreadyAgree || IsProvisionAgreed())
        MiniFramePopupBase::HidePopup();
    else
        GL::Inst().ShowAlertPopup(Message::ProvisionAgreeTitle, Message::ProvisionAgreeMessage);
}

void ProvisionPopup::OnBGClick()
{
    if (m_AlreadyAgree)
        MiniFramePopupBase::OnBGClick();
}

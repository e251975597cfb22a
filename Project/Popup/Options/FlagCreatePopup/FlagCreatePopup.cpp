#include "Project/Popup/Options/FlagCreatePopup/FlagCreatePopup.h"

#include "Engine/Core/Random.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Screen.h"

using GLEnum::FlagCreateType;
using enum GLEnum::UserSymbolType;

namespace
{
constexpr size_t COLUMNS = 4;
constexpr Vec2 STEP = {134, -121};

int AnyOf(const std::vector<int>& ids)
{
    return ids.empty() ? 0 : ids[size_t(App().Single<Random>().Range(0, int(ids.size())))];
}

std::vector<int> ShapesWithPictures(GLEnum::UserSymbolType part)
{
    std::vector<int> ids;
    for (const auto& shape : Tuning().GetUserSymbolDataList(part))
        if (!shape->m_ProfileSpriteName.empty())
            ids.push_back(shape->m_SymbolID);
    return ids;
}
} // namespace

void FlagCreatePopup::InitDefaults()
{
    SetPopupSize(920, 580);
    const UserInfoData& user = User();
    m_Symbol = m_DefaultSymbol = {user.m_MarkID, user.m_MarkColorID, user.m_FlagID, user.m_FlagColorID};
}

void FlagCreatePopup::InitScripts()
{
    if (!Tuning().GetUserSymbolData(m_Symbol.m_MarkID) || !Tuning().GetUserSymbolData(m_Symbol.m_FlagID) ||
        !Tuning().GetUserSymbolColorData(m_Symbol.m_MarkColorID) ||
        !Tuning().GetUserSymbolColorData(m_Symbol.m_FlagColorID))
        ChooseAtRandom();

    const View view(m_PopupPanelObj);
    view.Get<Panel>("InfoPanel")->SetDepth(m_PopupPanel->Depth() + 1);
    view.OnTap("RandomBtn", HANDLER(ChooseAtRandom));
    view.OnTap("OKBtn", {this, [this]
                         {
                             m_IsConfirm = true;
                             HidePopup();
                         }});
    MiniTab4FramePopupBase::InitScripts();
}

void FlagCreatePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::FlagCreatePopup, int(FlagCreateType::Count));
    m_CommonFrameUI->SetActiveTip(false);
    m_CommonFrameUI->SetActiveCloseBtn(!m_IsVisualNovel);
}

void FlagCreatePopup::OnTabShown(int)
{
    Redraw();
    View(m_PopupPanelObj).Get<ScrollView>("InfoPanel")->ResetPosition();
}

void FlagCreatePopup::ChooseAtRandom()
{
    m_Symbol = {AnyOf(Tuning().GetUserSymbolDataIDList(Mark)), AnyOf(Tuning().GetUserSymbolColorDataIDList(Mark)),
                AnyOf(Tuning().GetUserSymbolDataIDList(Flag)), AnyOf(Tuning().GetUserSymbolColorDataIDList(Flag))};
    Redraw();
}

// Each cell shows how the flag or the mark would look if the player chose that cell.
void FlagCreatePopup::Redraw()
{
    const View view(m_PopupPanelObj);
    view.Get<CommonUserSymbolUI>("ResultUI")->SetData(m_Symbol);

    const auto tab = FlagCreateType(ActiveTab());
    const bool isFlag = tab == FlagCreateType::FlagUI || tab == FlagCreateType::FlagColor;
    const bool isColor = tab == FlagCreateType::FlagColor || tab == FlagCreateType::MarkColor;
    const GLEnum::UserSymbolType part = isFlag ? Flag : Mark;
    int Symbol::*const choice = isFlag ? (isColor ? &Symbol::m_FlagColorID : &Symbol::m_FlagID)
                                       : (isColor ? &Symbol::m_MarkColorID : &Symbol::m_MarkID);
    const std::vector<int> ids = isColor ? Tuning().GetUserSymbolColorDataIDList(part) : ShapesWithPictures(part);
    const auto fill = [&](View cell, size_t i)
    {
        Symbol tried = m_Symbol;
        tried.*choice = ids[i];
        const Ref<Sprite> sprite = cell.Get<Sprite>("ProfileSprite");
        sprite->SetSprite(GL::Inst().LoadResMgrUserSymbolAtlas(),
                          SNConst::GetFlagSpriteName(part, tried.m_FlagID, tried.m_MarkID));
        sprite->SetColor(SNConst::GetFlagColor(part, tried.m_FlagColorID, tried.m_MarkColorID));
        cell.Show("SelectSprite", tried == m_Symbol);
        cell.OnTap("", {this, [this, tried]
                        {
                            m_Symbol = tried;
                            Redraw();
                        }});
    };
    view.Repeat("ItemUI", ids.size(), STEP, fill, COLUMNS);
}

void FlagCreatePopup::OnBGClick()
{
    if (!m_IsVisualNovel)
        MiniTab4FramePopupBase::OnBGClick();
}

void FlagCreatePopup::ClosePopup()
{
    if (!m_IsVisualNovel)
        HidePopup();
}

void FlagCreatePopup::DestroyPopup()
{
    if (m_IsConfirm && (m_IsVisualNovel || m_Symbol != m_DefaultSymbol))
        m_ChangeUserSymbolCallback.CallIfAlive(m_Symbol.m_MarkID, m_Symbol.m_MarkColorID, m_Symbol.m_FlagID,
                                               m_Symbol.m_FlagColorID);
    MiniTab4FramePopupBase::DestroyPopup();
}

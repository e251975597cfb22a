#include "Project/Popup/Guild/GuildCreatePopup/GuildCreatePopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Common/FormParts.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Guild/GuildMarkPopup/GuildMarkPopup.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/Screen.h"

using namespace HallViews;
using GLEnum::PopupType;
using enum Message;

namespace
{
constexpr int64_t COUNT_MAX_DIA = 999'999;
constexpr size_t MARKS_PER_LINE = 6;
constexpr Vec2 MARK_STEP{128, -124};

std::string NameTip()
{
    return StringUtil::GetNewNameTip(Words(Caption::GuildName), GuildTable().m_MinCharGuildName,
                                     GuildTable().m_MaxCharGuildName);
}
} // namespace

void GuildCreatePopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    for (const char* panel : {"ContentsPanel", "MarkPanel"})
        view.Get<Panel>(panel)->SetDepth(m_PopupPanel->Depth() + 1);
    m_NameInput = view.Get<TextInput>("NameField");
    m_NameInput->SetLimit(GuildTable().m_MaxCharGuildName);
    m_DescriptionInput = view.Get<TextInput>("DescField");
    m_DescriptionInput->OnChange.Add({this, [view] { FollowTypedText(*view["ContentsPanel"]); }});
    view.Get<TouchArea>("ContentsPanel/BGSprite")->AlsoTell(m_DescriptionInput);
    view.SetText("NameTip", NameTip());
    view.SetText("MarkTip", LocalStringMgr().GetPopupTipString(PopupType::GuildCreatePopup, 0));
    view.SetText("PriceLabel", StringUtil::GetCountString(COUNT_MAX_DIA, GuildTable().m_GuildCreateDiaCount));
    view.OnTap("NamePage/Cancel", HANDLER(ClosePopup));
    view.OnTap("Next", HANDLER(OnNextBtnClick));
    view.OnTap("Before", {this, [this] { ShowPage(false); }});
    view.OnTap("Create", HANDLER(OnCreateBtnClick));
    Guilds().MyGuildDataChangeCallBack.Add(HANDLER(FollowMembership));
    MiniFramePopupBase::InitScripts();
}

void GuildCreatePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(PopupType::GuildCreatePopup));
}

void GuildCreatePopup::DestroyPopup()
{
    Report(CreateEndingCallBack, m_IsCreated);
    MiniFramePopupBase::DestroyPopup();
}

std::string GuildCreatePopup::GuildName() const
{
    return Text::Trim(m_NameInput->Value());
}

void GuildCreatePopup::ShowPage(bool isMarkPage)
{
    View(m_PopupPanelObj).Show("NamePage", !isMarkPage);
    View(m_PopupPanelObj).Show("MarkPage", isMarkPage);
    if (!isMarkPage)
        return;
    ShowMarks();
    View(m_PopupPanelObj).Get<ScrollView>("MarkPanel")->ResetPosition();
}

void GuildCreatePopup::ShowMarks()
{
    const std::vector<int> marks = GuildTable().GetGuildCreateMarkDataList();
    const auto fill = [&](View cell, size_t index)
    {
        const int mark = marks[index];
        cell.Get<PopupCommonGuildMarkUI>("Mark")->SetMark(mark);
        cell.Show("Chosen", m_GuildMarkID == mark);
        const auto choose = [this, mark]
        {
            m_GuildMarkID = mark;
            ShowMarks();
        };
        cell.On(ButtonTrigger::OnClick, "", {this, choose});
    };
    View(m_PopupPanelObj).Repeat("MarkCell", marks.size(), MARK_STEP, fill, MARKS_PER_LINE);
}

void GuildCreatePopup::OnNextBtnClick()
{
    const std::string name = GuildName();
    const int length = int(Text::Length(name));
    if (name.empty())
        GL::Inst().ShowAlertPopup(InvalidInputTitle, InvalidInputMessage);
    else if (length < GuildTable().m_MinCharGuildName || length > GuildTable().m_MaxCharGuildName)
        GL::Inst().ShowAlertPopup(InvalidInputTitle, NameTip());
    else if (!StringUtil::InputStringValidate(name) || StringUtil::HasForbiddenWord(name, Tuning().NameFilterText()))
        GL::Inst().ShowAlertPopup(InvalidInputFilterTitle, InvalidInputFilterMessage);
    else
        ShowPage(true);
}

void GuildCreatePopup::OnCreateBtnClick()
{
    if (!m_GuildMarkID)
        return GL::Inst().ShowAlertPopup(GuildCreateNotSelectMarkTitle, GuildCreateNotSelectMarkMessage);
    const Ref<GuildCreateConfirmPopup> popup = PopupMgr().ShowPopup<GuildCreateConfirmPopup>();
    popup->m_GuildName = GuildName();
    popup->m_GuildMarkID = *m_GuildMarkID;
    popup->m_ItemCost = GuildTable().m_GuildCreateDiaCount;
    popup->m_CloseAction = HANDLER(Create);
}

void GuildCreatePopup::Create(bool isConfirmed)
{
    using Result = CreateGuildCBData;
    if (!isConfirmed || !CheckDiamonds(GuildTable().m_GuildCreateDiaCount))
        return;
    HttpNetMgr().CreateGuild(
        GuildName(), Text::Trim(m_DescriptionInput->Value()), *m_GuildMarkID,
        Reply(&Result::CreateResCode)
            .Then(HANDLER(OnCreated))
            .Alert(Result::CREATE_FAIL_INVALIDDATA, InvalidInputTitle, InvalidInputMessage)
            .Alert(Result::CREATE_FAIL_ALREADYEXIST, GuildCreateExistedNameTitle, GuildCreateExistedNameMessage)
            .Alert(Result::CREATE_FAIL_ALREADYREQUESTED, GuildCreateAlreadyTitle, GuildCreateAlreadyMessage)
            .Alert(Result::CREATE_FAIL_ALREADYJOINED, GuildCreateAlreadyTitle, GuildCreateAlreadyMessage)
            .Alert(Result::CREATE_FAIL_BANKRUPTCYUSER, GuildErrorAbnormalTitle,
                   BankruptcyRefusal(GuildCreateBankruptcyMessage))
            .Alert(Result::CREATE_FAIL_INVALIDMARK, GuildErrorAbnormalTitle, GuildCreateMarkInvalidMessage)
            .Alert(Result::CREATE_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
            .Alert(Result::CREATE_FAIL_ABNORMAL, GuildErrorAbnormalTitle, GuildErrorAbnormalMessage));
}

// Closes the popup once the player has a guild. The reply that calls `OnCreated` may have been lost.
void GuildCreatePopup::FollowMembership()
{
    if (Guilds().HasJoinedGuild())
        ClosePopup();
}

void GuildCreatePopup::OnCreated()
{
    GL::Inst().ShowInstantMessage(GuildCreateSuccessMessage);
    m_IsCreated = true;
    ClosePopup();
}

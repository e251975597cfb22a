#include "Project/Popup/Mail/MessageDetailPopup/MessageDetailPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/ETC/SimpleLogic/UILabelOpenURLOnClickExtend.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Mail/ForwardInputPopup/ForwardInputPopup.h"
#include "Project/Popup/Mail/MailGifts.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopupContentsUI.h"
#include "Project/Popup/Mail/ReportLook.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/SceneBase.h"

using GLEnum::BattleResultType;
using GLEnum::MessageItemType;
using GLEnum::MessageType;

namespace
{
constexpr int LINE_PER_PAGE = 300;
constexpr float BUTTON_GAP = 175;
constexpr float BLOCK_STEP = 40;
constexpr float ITEM_STEP = 146;
constexpr float TEXT_GAP = 13;
constexpr int64_t COUNT_MAX = 999'999;
constexpr size_t ITEM_COUNT = 4;
// The values of a mail's `m_LogID` if a battle was won or lost without a fight.
constexpr int64_t WON_UNFOUGHT = -2;
constexpr int64_t LOST_UNFOUGHT = -3;

BattleResultType BattleResultOf(const UserMessageData& mail)
{
    const ReportLook* report = ReportLook::Of(mail.m_MessageImageType);
    return report ? report->battle : BattleResultType::None;
}

struct Block
{
    Caption title;
    std::vector<MessageItemType> items;
};

// Returns the types of the mail's items that belong to the enumeration `Group`. If `withZeros` is true, that includes
// types with a count of 0. But if all counts are 0, the list is empty.
template <class Group>
std::vector<MessageItemType> ItemsOf(const UserMessageData& mail, bool withZeros)
{
    const auto isZero = [&](MessageItemType type) { return mail.GetItemData(type) == 0; };
    std::vector<MessageItemType> items = mail.GetItemTypes();
    std::erase_if(items,
                  [&](MessageItemType type) { return !ValueOf<Group>(NameOf(type)) || (!withZeros && isZero(type)); });
    items.resize(std::ranges::all_of(items, isZero) ? 0 : std::min(items.size(), ITEM_COUNT));
    return items;
}

std::vector<Block> BlocksOf(const UserMessageData& mail, const ReportLook& report)
{
    std::vector<Block> blocks = {{report.resources, ItemsOf<GLEnum::MessageItemResourceType>(mail, true)},
                                 {report.units, ItemsOf<GLEnum::MessageItemArmType>(mail, true)},
                                 {Caption::MsgTypeInfoBooty, ItemsOf<GLEnum::MessageItemBootyType>(mail, false)}};
    std::erase_if(blocks, [](const Block& block) { return block.items.empty(); });
    return blocks;
}

void ShowBlock(View view, const Block& block, const UserMessageData& mail)
{
    view.SetText("ResultLabel", block.title);
    view.Repeat("Item", block.items.size(), {ITEM_STEP, 0},
                [&](View item, size_t index)
                {
                    const MessageItemType type = block.items[index];
                    item.SetSprite("ItemSprite", SNConst::GetMessageItemSpriteName(type));
                    item.SetText("ItemLabel",
                                 StringUtil::GetCountString(COUNT_MAX, mail.GetItemData(type),
                                                            mail.m_MessageType != MessageType::ScoutingSelf));
                });
}

void ShowBanner(BattleResultType result)
{
    if (IsDefeat(result))
        GL::Inst().ShowBannerPopup(Message::BattleLoseTitle, Message::BattleLoseMessage,
                                   SNConst::GetBattleResultBannerName(result));
    else
        GL::Inst().ShowBannerPopup(Message::BattleWinTitle, Message::BattleWinMessage,
                                   SNConst::GetBattleResultBannerName(BattleResultType::Win));
}
} // namespace

// ---- Showing the mail

void MessageDetailPopup::InitScripts()
{
    m_Gifts = AddContents<MailGifts>(
        [this](MailGifts& gifts)
        {
            gifts.m_OnChanged = HANDLER(ShowButtons);
            gifts.m_ReadAgain = {this, [this] { m_MessageListPopupContentsUI->ReadAgain(); }};
        });
    const View view = Contents();
    view.Get<Panel>("ContentsPanel")->SetDepth(m_PopupPanel->Depth() + 1);
    view.OnTap("Keep", {this, [this] { CloseWith(Wish::Keep); }});
    view.OnTap("Delete", {this, [this] { CloseWith(Wish::Delete); }});
    view.OnTap("Close", {this, [this] { CloseWith(Wish::None); }});
    view.OnTap("Gift", {this, [this, view] { m_Gifts->Take(m_UserMessageData, view["Gift"]->WorldPosition()); }});
    view.OnTap("HeroSell",
               {this, [this, view] { m_Gifts->OfferExchange(m_UserMessageData, view["HeroSell"]->WorldPosition()); }});
    view.OnTap("Log", HANDLER(OnLogBtnClick));
    view.OnTap("Accept", {this, [this] { RequestCall(true); }});
    view.OnTap("Refuse", {this, [this] { RequestCall(false); }});
    view.OnTap("Up", {this, [this] { ShowPage(m_CurrPage - 1); }});
    view.OnTap("Down", {this, [this] { ShowPage(m_CurrPage + 1); }});
    view.OnTap("Forward", HANDLER(OnForwardBtnClick));
    view.OnTap("Reply", HANDLER(OnReplyBtnClick));
    view.OnTap("Prev", {this, [this] { ShowNextMessage(false); }});
    view.OnTap("Next", {this, [this] { ShowNextMessage(true); }});
    MiniFramePopupBase::InitScripts();
}

void MessageDetailPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::MessageDetailPopup);
    UpdateMessageUI(m_UserMessageData);
}

void MessageDetailPopup::OnListed(const std::vector<Ptr<UserMessageData>>& mails)
{
    const auto same = [this](const auto& mail) { return mail->m_MessageID == m_UserMessageData->m_MessageID; };
    if (const auto anew = std::ranges::find_if(mails, same); anew != mails.end())
        UpdateMessageUI(*anew);
}

void MessageDetailPopup::UpdateMessageUI(Ptr<UserMessageData> mail)
{
    m_UserMessageData = mail;
    const View view = Contents();
    view.SetText("SenderCaption", mail->IsUserSendedMessage() ? Caption::MsgReceiver : Caption::MsgSender);
    view.SetText("SenderLabel", Literal(mail->SenderNickName()));
    view.SetText("TimeLabel", TimeMgr().DateTimeBaseString(mail->m_CreatedTime));
    view.SetText("SubjectLabel", mail->Title());
    view.Show("Reply", !mail->ReplyTarget().empty());
    view.Show("Forward", !mail->IsUserSendedMessage() && mail->m_MessageType != MessageType::RequestSubmit);
    view.Get<UILabelOpenURLOnClickExtend>("ContentsLabel")->m_CanOpen = mail->m_MessageType == MessageType::Notice;
    m_CurrPage = 0;
    ShowPage(0);
    if (!mail->m_IsContentsLoaded)
        ReadContents();
}

void MessageDetailPopup::ReadContents()
{
    const auto onRead = [this, mail = m_UserMessageData]
    {
        // The player may have gone on to another mail.
        if (mail != m_UserMessageData)
            return;
        // The contents are still missing if the mail was removed from the player's data meanwhile.
        if (!mail->m_IsContentsLoaded)
            return TellInvalidTarget(HANDLER(ClosePopup));
        ShowPage(m_CurrPage);
    };
    HttpNetMgr().MessageDetailInfo(m_UserMessageData->m_MessageID, int(m_UserMessageData->m_MessageKeepFlag),
                                   Reply().Then({this, onRead}).Failed(HANDLER(ClosePopup)));
}

// Until the text has been loaded, a mail has one empty page.
void MessageDetailPopup::ShowPage(int page)
{
    const std::vector<std::string> lines = Text::Split(m_UserMessageData->Contents(), '\n');
    const int end = std::min((page + 1) * LINE_PER_PAGE, int(lines.size()));
    std::string text;
    for (int line = page * LINE_PER_PAGE; line < end; ++line)
        text += lines[size_t(line)] + '\n';

    const View view = Contents();
    const Ref<Label> label = view.Get<Label>("ContentsLabel");
    label->SetText(Text::Trim(text));
    view.Show("Up", page > 0);
    view.Show("Down", end < std::ssize(lines));
    const float top = TEXT_GAP + (page > 0 ? view.Get<Widget>("Up")->Size().y : 0) + ShowResult(page == 0);
    const float height = top + label->PrintedSize().y + TEXT_GAP;
    label->Node().SetY(-top);
    view.Get<Widget>("Sheet")->SetHeight(int(height));
    view["Down"]->SetY(-height);
    view.Get<ScrollView>("ContentsPanel")->SetAmount(page < m_CurrPage ? 1 : 0);
    m_CurrPage = page;
    ShowButtons();
}

float MessageDetailPopup::ShowResult(bool isFirstPage)
{
    const UserMessageData& mail = *m_UserMessageData;
    const ReportLook* report =
        isFirstPage && mail.m_IsContentsLoaded ? ReportLook::Of(mail.m_MessageImageType) : nullptr;
    const View view = Contents().At("ResultUI");
    view.Show("", report);
    Contents().Show("LetterPaper", !report && mail.m_IsContentsLoaded);
    if (!report)
        return 0;

    const std::vector<Block> blocks = BlocksOf(mail, *report);
    view.SetText("HeadingLabel", report->heading);
    view.Repeat("ResultInfoUI", blocks.size(), {0, -BLOCK_STEP},
                [&](View block, size_t index) { ShowBlock(block, blocks[index], mail); });
    const Ref<Picture> picture = view.Get<Picture>("BGTexture");
    picture->SetTexture(GL::LoadMessageImageTexture(report->image));
    picture->KeepRatio();
    return picture->Size().y + BLOCK_STEP * float(blocks.size());
}

void MessageDetailPopup::ShowButtons()
{
    const UserMessageData& mail = *m_UserMessageData;
    std::vector<const char*> shown = {!mail.HasGiftToReceive()           ? "Delete"
                                      : mail.CanHSellHeroGiftToReceive() ? "HeroSell"
                                                                         : "Gift",
                                      mail.IsKeepingMessage() ? "Close" : "Keep"};
    if (mail.m_IsContentsLoaded && mail.HaveBattleLog())
        shown.push_back("Log");
    if (mail.AwaitsAnswer())
        shown.insert(shown.end(), {"Refuse", "Accept"});

    const View row = Contents().At("ButtonUI");
    for (const Ref<SceneObject>& button : row[""]->Children())
        button->SetActive(std::ranges::count(shown, button->Name()) > 0);
    for (size_t place = 0; place < shown.size(); ++place)
        row[shown[place]]->SetX((float(place) - float(shown.size() - 1) / 2) * BUTTON_GAP);
    row.SetText("PriceLabel", StringUtil::GetCountString(mail.GetDiaFromSellHeroGift()));
}

// ---- Button handlers

void MessageDetailPopup::ShowNextMessage(bool isNext)
{
    m_MessageListPopupContentsUI->ShowNextMessage(isNext, HANDLER(UpdateMessageUI));
}

void MessageDetailPopup::CloseWith(Wish wish)
{
    m_Wish = wish;
    HidePopup();
}

void MessageDetailPopup::DestroyPopup()
{
    if (const Ref<MessageListPopupContentsUI> mailbox = m_MessageListPopupContentsUI)
    {
        mailbox->RedrawRows();
        if (m_Wish == Wish::Keep)
            mailbox->Keep(m_UserMessageData);
        else if (m_Wish == Wish::Delete)
            mailbox->Delete({m_UserMessageData->m_MessageID});
    }
    MiniFramePopupBase::DestroyPopup();
}

void MessageDetailPopup::OnReplyBtnClick()
{
    m_MessageListPopupContentsUI->m_Popup->ReplyTo(m_UserMessageData->ReplyTarget());
    HidePopup();
}

void MessageDetailPopup::OnForwardBtnClick()
{
    PopupMgr().ShowPopup<ForwardInputPopup>()->m_UserMessageData = m_UserMessageData;
}

void MessageDetailPopup::OnLogBtnClick()
{
    const UserMessageData& mail = *m_UserMessageData;
    if (mail.m_LogID == WON_UNFOUGHT || mail.m_LogID == LOST_UNFOUGHT)
        return ShowBanner(mail.m_LogID == WON_UNFOUGHT ? BattleResultType::Win : BattleResultType::Lose);
    HttpNetMgr().MessageBattleLogInfo(mail.m_LogID, int(mail.m_MessageKeepFlag), BattleResultOf(mail),
                                      Reply().Then(HANDLER(OnLogRead)));
}

void MessageDetailPopup::OnLogRead()
{
    BattleLogInfoData& log = *DM::Inst().BattleLogInfoData();
    if (!log.IsTurnDataExist())
        return ShowBanner(log.m_BattleResult);
    log.m_NextSceneType = SceneMgr().CurrSceneType();
    SceneMgr().Reload(log.GetLaunchSceneType());
}

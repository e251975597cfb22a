#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Guild/GuildMarkPopup/GuildMarkPopup.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr Vec2 MARK_STEP{100, -104};
constexpr float HEADING_HEIGHT = 56;

// Guild marks that are shown under one title. All of them have the same price.
struct Block
{
    std::string title;
    int cost = 0;
    std::vector<int> markIDs;
};

std::vector<Block> BlocksForSale(const GuildCodeData& table)
{
    std::vector<Block> blocks;
    for (int category = 0; category < table.GetGuildMarkCategoryCount(); ++category)
        if (const auto price = table.GetGuildMarkPaymentData(category))
            blocks.push_back({Words(Caption::GuildMarkBuyCategory, price->MarkCategoryName()), price->m_MarkDiaCount,
                              table.GetGuildMarkDataList(category)});
    return blocks;
}
} // namespace

void GuildManagerListPopup::SetUpMarks()
{
    const GuildCodeData& table = GuildTable();
    const std::vector<Block> blocks =
        m_GuildActionType == GLEnum::GuildActionType::MarkBuy
            ? BlocksForSale(table)
            : std::vector<Block>{{DisplayText(Caption::GuildMarkChange), table.m_GuildMarkChangeDiaCount,
                                  m_MyGuildData->m_GuildMarkBuyList}};
    const View view = m_PopupPanelObj;
    view.Show("Marks", true);
    view.Show("GuildDiaUI", true);
    const float width = view.Get<Panel>("Marks/ItemPanel")->ClipSize().x;
    const size_t perRow = size_t(std::max(1.f, width / MARK_STEP.x));

    float top = 0;
    const auto fillBlock = [&](View cell, size_t number)
    {
        const Block& block = blocks[number];
        const auto fillMark = [&](View item, size_t index)
        {
            const int markID = block.markIDs[index];
            item.Get<PopupCommonGuildMarkUI>()->SetMark(markID);
            item.On(ButtonTrigger::OnClick, "",
                    {this, [this, markID, cost = block.cost] { OnMarkClick(markID, cost); }});
            m_MarkSigns[markID] = item["BuyedSprite"];
        };
        cell.SetText("Heading", block.title);
        cell.SetText("CountLabel", "X " + StringUtil::GetCountString(block.cost));
        cell.Repeat("Mark", block.markIDs.size(), MARK_STEP, fillMark, perRow);
        cell[""]->SetY(top);
        top += float((block.markIDs.size() + perRow - 1) / perRow) * MARK_STEP.y - HEADING_HEIGHT;
    };
    view.Repeat("Block", blocks.size(), {}, fillBlock);
    view.Get<ScrollView>("Marks/ItemPanel")->ResetPosition();
}

// Ticks the guild's current mark. In the shop, marks that are already ticked stay ticked, since the guild owns them.
void GuildManagerListPopup::ShowMarkSigns()
{
    const bool isShop = m_GuildActionType == GLEnum::GuildActionType::MarkBuy;
    for (const auto& [markID, sign] : m_MarkSigns)
        sign->SetActive(markID == m_MyGuildData->m_GuildMarkID || (isShop && sign->IsActiveSelf()));
    AdminViews::ShowDiamonds(m_PopupPanelObj, *m_MyGuildData);
}

void GuildManagerListPopup::OnMarkClick(int markID, int cost)
{
    const bool isShop = m_GuildActionType == GLEnum::GuildActionType::MarkBuy;
    if (m_MarkSigns.at(markID)->IsActiveSelf())
    {
        if (isShop)
            GL::Inst().ShowAlertPopup(GuildBuyMarkTitle, GuildBuyMarkAlready);
        return;
    }
    GuildMarkPopup::Show(isShop, markID, cost, OnYes({this, [=, this] { TakeMark(markID, cost); }}));
}

void GuildManagerListPopup::TakeMark(int markID, int cost)
{
    const bool canPay = m_MyGuildData->GetGuildDiaCount() >= cost;
    if (m_GuildActionType == GLEnum::GuildActionType::MarkBuy)
    {
        using Result = GuildBuyMarkCBData;
        if (!canPay)
            return GL::Inst().ShowAlertPopup(GuildBuyMarkTitle, GuildBuyMarkLackDia);
        return HttpNetMgr().GuildBuyMark(
            markID,
            Reply(&Result::BuyResCode)
                .Then([] { GL::Inst().ShowInstantMessage(GuildBuyMarkSuccess); })
                .Alert(Result::BUY_FAIL_INVALIDMARK, GuildBuyMarkTitle, GuildBuyMarkUnknow)
                .Alert(Result::BUY_FAIL_INVALIDGUILD, GuildBuyMarkTitle, InvalidTargetMessage, GuildData::ReadMyGuild)
                .Alert(Result::BUY_FAIL_ALREADYMARK, GuildBuyMarkTitle, GuildBuyMarkAlready)
                .Alert(Result::BUY_FAIL_GUILDDIA, GuildBuyMarkTitle, GuildBuyMarkLackDia));
    }
    using Result = GuildChangeMarkCBData;
    if (!canPay)
        return GL::Inst().ShowAlertPopup(GuildChangeMarkTitle, GuildChangeMarkLackDia);
    HttpNetMgr().GuildChangeMark(
        markID,
        Reply(&Result::ChangeResCode)
            .Then([] { GL::Inst().ShowInstantMessage(GuildChangeMarkSuccess); })
            .Alert(Result::CHANGE_FAIL_INVALIDGUILD, GuildChangeMarkTitle, InvalidTargetMessage, GuildData::ReadMyGuild)
            .Alert(Result::CHANGE_FAIL_UNABLEMARK, GuildChangeMarkTitle, GuildChangeMarkCantBuy)
            .Alert(Result::CHANGE_FAIL_GUILDDIA, GuildChangeMarkTitle, GuildChangeMarkLackDia));
}

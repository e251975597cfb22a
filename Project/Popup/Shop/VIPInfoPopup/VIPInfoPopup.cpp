#include "Project/Popup/Shop/VIPInfoPopup/VIPInfoPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/Shop/VIPInfoData.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ShopItemListPopup/ShopItemListPopup.h"

namespace
{
constexpr float LINE_STEP = 42;
constexpr size_t MOST_ROWS = 5;
constexpr int SLATE_MARGINS = 20;

int Points()
{
    return User().m_VIPPoint;
}

// The player's level, or the lowest one if the points aren't enough for any. Null only if the table is empty.
Ptr<VIPInfoData> OwnLevel()
{
    if (const Ptr<VIPInfoData> reached = DM::Inst().GetVIPInfoDataByPoint(Points()))
        return reached;
    Ptr<VIPInfoData> level = DM::Inst().GetVIPInfoDataByPoint(INT32_MAX);
    while (const Ptr<VIPInfoData> lower = level ? DM::Inst().GetVIPInfoDataByLevel(level->m_VIPLevel - 1) : nullptr)
        level = lower;
    return level;
}

std::string TitleOf(const VIPInfoData& level)
{
    return Words(Caption::VIP_Title, level.m_VIPLevel);
}
} // namespace

void VIPInfoPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.Get<Panel>("BuffPanel")->SetDepth(m_PopupPanel->Depth() + 1);
    view.Get<Sprite>("LevelSprite")->SetAtlas(GL::Inst().LoadResMgrShopItemProfileAtlas());
    view.OnTap("ChargeBtn", {this, [] { PopupMgr().ShowPopup<ShopItemListPopup>(); }});
    view.OnTap("Prev", {this, [this] { Page(-1, false); }});
    view.OnTap("Next", {this, [this] { Page(1, false); }});
    view.OnTap("PrevEnd", {this, [this] { Page(-1, true); }});
    view.OnTap("NextEnd", {this, [this] { Page(1, true); }});
    view.OnTap("MyInfo", HANDLER(ShowOwnLevel));
    User().VIPPointUpdatedCallBack.Add(HANDLER(ShowOwnLevel));
    ShowOwnLevel();
    MiniFramePopupBase::InitScripts();
}

void VIPInfoPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::VIPInfoPopup));
}

void VIPInfoPopup::ShowOwnLevel()
{
    if ((m_MyVIPData = OwnLevel()))
        ShowLevel(m_MyVIPData);
}

void VIPInfoPopup::ShowLevel(const Ptr<VIPInfoData>& level)
{
    m_CurrVIPData = level;
    const bool isOwn = level == m_MyVIPData;
    const Ptr<VIPInfoData> next = isOwn ? DM::Inst().GetVIPInfoDataByLevel(level->m_VIPLevel + 1) : nullptr;
    const int target = (next ? next : level)->m_VIPPoint;

    const View view = Contents();
    view.SetSprite("LevelSprite", level->m_IconSprite);
    view.SetText("LevelLabel", next ? Format("{0} -> {1}", TitleOf(*level), TitleOf(*next)) : TitleOf(*level));
    view.SetText("TipLabel", level->Description());
    view.Show("ProgressBar", isOwn);
    view.Show("ChargeBtn", isOwn);
    view.SetText("ProgressBar", Format("{0} / {1}", Points(), target));
    view.Get<Slider>("ProgressBar")->SetValue(target > 0 ? std::clamp(float(Points()) / float(target), 0.f, 1.f) : 0);

    const auto buffs = level->m_EffectDict.Values();
    // The first level has no benefits.
    view.Show("BuffPanelUI", !buffs.empty());
    std::vector<Ref<Label>> lines;
    const auto fill = [&](View line, size_t index)
    {
        line.SetText("", Format("{0}. {1}", index + 1, buffs[index]->EffectName()));
        lines.push_back(line.Get<Label>());
    };
    view.Repeat("InfoItem", buffs.size(), {332, -LINE_STEP}, fill, 2);
    Label::Even(lines);
    // The panel is as high as its lines, at most up to the buttons. Further lines scroll.
    const size_t rows = std::clamp<size_t>((buffs.size() + 1) / 2, 1, MOST_ROWS);
    view.Get<Widget>("BuffPanelUI")->SetHeight(int(LINE_STEP * float(rows)) + SLATE_MARGINS);
    view.Get<ScrollView>("BuffPanel")->ResetPosition();
}

void VIPInfoPopup::Page(int direction, bool toTheEnd)
{
    if (!m_CurrVIPData)
        return;
    const int highest = m_MyVIPData->m_VIPLevel + Tuning().m_VIPNextLevelListCount;
    const auto beside = [&](const Ptr<VIPInfoData>& level)
    {
        const int number = level->m_VIPLevel + direction;
        return number <= highest ? DM::Inst().GetVIPInfoDataByLevel(number) : nullptr;
    };
    Ptr<VIPInfoData> level = beside(m_CurrVIPData);
    if (!level)
        return GL::Inst().ShowInstantMessage(direction < 0 ? Message::NoInfoPrevMessage : Message::NoInfoNextMessage);
    while (toTheEnd && beside(level))
        level = beside(level);
    ShowLevel(level);
}

#include "Project/Popup/Shop/ItemUseResultPopup/ItemUseResultPopup.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Scene/Application.h"
#include "Project/Effect/BackShineEffect.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/Screen.h"

void ItemUseResultPopup::ShowUse(OwnedItem used, const Ptr<HeroItemData>& reward, bool isRepeat,
                                 const Ref<PopupBase>& inPlaceOf)
{
    ItemUseResultPopup& popup = *PopupMgr().SwapPopup<ItemUseResultPopup>(inPlaceOf);
    popup.m_Used = std::move(used);
    popup.m_HeroItemData = reward;
    popup.m_IsRepeat = isRepeat;
}

void ItemUseResultPopup::ShowLoginReward(const Ptr<HeroItemData>& reward, const Ref<PopupBase>& after)
{
    PopupMgr().EnqueuePopup<ItemUseResultPopup>(after)->m_HeroItemData = reward;
}

void ItemUseResultPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.Get<Panel>("Front")->SetDepth(m_PopupPanel->Depth() + 1);
    view.Get<PopupCommonItemProfileUI>("ProfileUI")->SetData(m_HeroItemData);
    SetTexts(view);
    view.OnTap("OKBtn", HANDLER(ClosePopup));
    view.OnTap("UseBtn", HANDLER(OnUseBtnClick));
    if (!m_Used.m_HeroItemData)
        EffectMgr().ShowEffect<BackShineEffect>(view["Rays"],
                                                [](BackShineEffect& rays) { rays.m_Scale = Vec2(2.5f, 2.5f); });

    CurrTerritory()->HeroItemDataUpdatedCallBack.Add(HANDLER(ShowStack));
    ShowStack();
    if (m_IsRepeat)
        StartRoutine(this, Repeat());
    ScalablePopupBase::InitScripts();
}

// Shows how many items are left in the stack. Called again when the holding's items change.
void ItemUseResultPopup::ShowStack()
{
    m_Used.FindAgain();
    const View view = m_PopupPanelObj;
    const int left = m_Used.m_TerritoryHeroItemData ? m_Used.m_TerritoryHeroItemData->m_ItemCount : 0;
    view.Show("UseBtn", left > 0);
    m_IsRepeat &= left > 0;
    view.Show("ProgressUI", m_IsRepeat);
    if (left > 0)
    {
        view.Get<PopupCommonItemProfileUI>("UsedItem")->SetData(m_Used.m_HeroItemData);
        view.SetText("UseBtn/Label", Words(Caption::ReuseItem, left));
    }
    else
        view["OKBtn"]->SetX(0);
}

void ItemUseResultPopup::SetTexts(const View& view) const
{
    constexpr auto TYPE = GLEnum::PopupType::ItemUseResultPopup;
    const HeroItemData& reward = *m_HeroItemData;
    view.SetText("ItemNameLabel", reward.Name());
    view.SetText("TipLabel", LocalStringMgr().GetPopupTipString(TYPE, reward.TipIndex()));
    if (const Ptr<HeroItemData>& used = m_Used.m_HeroItemData)
    {
        const bool wasDrawn = used->m_ItemType == GLEnum::ItemType::RandomItem;
        view.SetText("TitleLabel", LocalStringMgr().GetPopupTitle(TYPE));
        view.SetText("InfoLabel", Words(Message::ItemUseResultMessage, used->Name(),
                                        wasDrawn ? reward.RewardItemDesciption() : reward.RewardDesciption()));
        return;
    }
    view.SetText("TitleLabel", Message::LoginRewardAttendTitle);
    view.SetText("InfoLabel", Words(Message::LoginRewardAttendItemMessage, reward.Name()));
}

Routine ItemUseResultPopup::Repeat()
{
    constexpr float REPEAT_TIME_TERM = 2;
    const Ref<Slider> bar = View(m_PopupPanelObj).Get<Slider>("ProgressUI");
    for (float waited = 0; m_IsRepeat && waited < REPEAT_TIME_TERM; waited += App().Time().Delta())
    {
        bar->SetValue(waited / REPEAT_TIME_TERM);
        co_await NextFrame();
    }
    if (!m_IsRepeat || IsPopupClosed())
        co_return;
    // End the repetition in this popup. If the item is used successfully, the next popup continues the repetition.
    StopRepeatUIData();
    UseItem(true);
}

void ItemUseResultPopup::StopRepeatUIData()
{
    m_IsRepeat = false;
    View(m_PopupPanelObj).Show("ProgressUI", false);
}

void ItemUseResultPopup::OnHiding()
{
    StopRepeatUIData();
    View(m_PopupPanelObj).Show("Rays", false);
}

void ItemUseResultPopup::OnUseBtnClick()
{
    if (!m_IsRepeat)
        return UseItem(false);
    StopRepeatUIData();
    // The next tap on this button uses an item, so ignore a quick second one.
    App().Single<Input>().SkipTaps(View(m_PopupPanelObj)["UseBtn"]);
}

void ItemUseResultPopup::UseItem(bool isRepeat)
{
    const auto onUsed = [this, isRepeat](const HeroItemConsumeCBData& result)
    {
        if (result.RewardHeroItemData)
        {
            ItemActions::ShowRewards(result, View(m_PopupPanelObj)["UseBtn"]->WorldPosition() + Vec2{0, 70});
            ShowUse(m_Used, result.RewardHeroItemData, isRepeat, this);
        }
        ClosePopup();
        ItemActions::AnnounceHeroAndQuest(result);
    };
    ItemActions::Use(m_Used, {this, onUsed}, HANDLER(ClosePopup));
}

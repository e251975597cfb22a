#include "Project/Popup/Shop/CoffeePopups/CoffeePopups.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Panel.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Effect/BackShineEffect.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Popup/Screen.h"

namespace
{
void ShowOffer(const std::vector<LordNews::CoffeeOfferRow>& rows)
{
    PopupMgr().EnqueuePopup<CoffeeAdPopup>()->m_InfoDataList = rows;
}

const AtLaunch OFFER_COFFEE([] { LordNews::Inst().CoffeeOffer.Add(ShowOffer); });

// The ID of the first package that is on sale, or 0.
int NextPackageID()
{
    const TerritoryData& holding = *CurrTerritory();
    for (const Ptr<ShopItemData>& item : DM::Inst().GetShopItemList(GLEnum::ShopItemType::CoffeePackage))
        if (!holding.IsHideItem(item->m_ID) &&
            (item->m_ShowConditionID == -1 || holding.IsHideItem(item->m_ShowConditionID)))
            return item->m_ID;
    return 0;
}
} // namespace

void CoffeeAdPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.SetText("TitleLabel", LocalStringMgr().GetPopupTitle(GLEnum::PopupType::CoffeeAdPopup));
    view.Repeat("Item", std::min(m_InfoDataList.size(), TOTAL_ITEM_COUNT), {0, -44},
                [this](View line, size_t index)
                {
                    line.SetText("InfoLabel", m_InfoDataList[index].title);
                    line.SetText("PriceLabel", m_InfoDataList[index].price);
                });
    view.OnTap("CheckBtn", HANDLER(OnCheckBtnClick));
    view.On(ButtonTrigger::OnClick, "DetailBtn", HANDLER(OnDetailBtnClick));
    view.On(ButtonTrigger::OnClick, "CloseBtn", HANDLER(ClosePopup));
    ScalablePopupBase::InitScripts();
}

void CoffeeAdPopup::OnCheckBtnClick()
{
    Config().SetCoffeeLastCheckDate();
    View(m_PopupPanelObj).Show("Tick", true);
    ClosePopup();
}

void CoffeeAdPopup::OnDetailBtnClick()
{
    GL::Inst().OpenCustomURL(Words(Message::CoffeeADOpenURL, NextPackageID()), LinkSource::Server);
}

void CoffeeCompletePopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.SetText("TitleLabel", LocalStringMgr().GetPopupTitle(GLEnum::PopupType::CoffeeCompletePopup));
    view.OnTap("OKBtn", HANDLER(ClosePopup));
    view.Get<Panel>("Front")->SetDepth(m_PopupPanel->Depth() + 1);
    EffectMgr().ShowEffect<BackShineEffect>(view["Rays"],
                                            [](BackShineEffect& rays) { rays.m_Scale = Vec2(2.2f, 2.2f); });
    ScalablePopupBase::InitScripts();
}

void CoffeeCompletePopup::OnHiding()
{
    View(m_PopupPanelObj).Show("Rays", false);
}

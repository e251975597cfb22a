#include "Project/Popup/Town/ResourceInfoPopup/ResourceInfoPopup.h"

#include "Project/ETC/SimpleLogic/SimpleTimer.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Screen.h"

using StringUtil::GetCountString;

namespace
{
constexpr int64_t COUNT_MAX = 9'999'999'999;
constexpr int64_t COUNT_MAX_SPECIAL = 999'999;
constexpr int64_t COUNT_MAX_PERHOUR = 999'999;

constexpr std::pair<const char*, Stock> STOCKS[] = {
    {"GoldUI", Stock::Gold}, {"FoodUI", Stock::Food}, {"WoodUI", Stock::Wood}, {"IronUI", Stock::Iron}};

constexpr std::pair<const char*, int UserInfoData::*> ELEMENTS[] = {{"Fire", &UserInfoData::m_FireCount},
                                                                    {"Light", &UserInfoData::m_LightCount},
                                                                    {"Wind", &UserInfoData::m_WindCount},
                                                                    {"Earth", &UserInfoData::m_EarthCount},
                                                                    {"Water", &UserInfoData::m_WaterCount}};

void ShowMarket()
{
    if (const Ref<SceneBase> scene = SceneMgr().CurrScene())
        scene->ShowMarketInfoPopup();
}
} // namespace

void ResourceInfoPopup::InitDefaults()
{
    SetPopupSize(860, 610);
    m_TerritoryData = CurrTerritory();
}

void ResourceInfoPopup::InitScripts()
{
    for (const auto& [row, stock] : STOCKS)
        View(m_PopupPanelObj).At(row).OnTap("UpBtn", {this, ShowMarket});
    AddContents<SimpleTimer>([this](SimpleTimer& timer) { timer.m_Handler = HANDLER(SetUpdateUIData); });
    SetUpdateUIData();
    MiniFramePopupBase::InitScripts();
}

void ResourceInfoPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ResourceInfoPopup);
}

void ResourceInfoPopup::SetUpdateUIData()
{
    const View view = Contents();
    for (const auto& [name, stock] : STOCKS)
    {
        const View row = view.At(name);
        row.SetText("AmountLabel", GetCountString(COUNT_MAX, m_TerritoryData->UICount(stock)));
        row.SetText("WarehouseLabel", GetCountString(COUNT_MAX, m_TerritoryData->UIResStorageCount()));
        row.SetText("PerHourLabel", GetCountString(COUNT_MAX_PERHOUR, m_TerritoryData->UIRate(stock)) +
                                        DisplayText(Caption::ResPerHourMark));
    }
    for (const auto& [name, count] : ELEMENTS)
        view.At(name).SetText("AmountLabel", GetCountString(COUNT_MAX_SPECIAL, User().*count));
}

#include "Project/Popup/GuildAdmin/GuildResourcePopup/GuildResourcePopup.h"

#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/GuildAdmin/GuildDonatePopup/GuildDonatePopup.h"
#include "Project/Popup/Screen.h"

using Resource = GLEnum::GuildResourceType;

namespace
{
constexpr int64_t MAX_DIA_COUNT = 999'999;
constexpr int64_t MAX_RESOURCE_COUNT = 999'999'999;
constexpr Vec2 STOCK_STEP{346, -68};
} // namespace

void GuildResourcePopup::SetCommonFrameUIData()
{
    constexpr auto TYPE = GLEnum::PopupType::GuildResourcePopup;
    const View view = View(m_PopupPanelObj)["Stocks"];
    m_CommonFrameUI->SetTexts(TYPE);
    view.SetText("Tip", LocalStringMgr().GetPopupTipString(TYPE, 0));
    view.OnTap("DonateBtn", {this, [] { PopupMgr().ShowPopup<GuildDonatePopup>(); }});
    Guilds().MyGuildDataUpdateCallBack.Add(HANDLER(UpdateUIData));
    HallViews::CloseWithGuild(*this);
    UpdateUIData();
}

void GuildResourcePopup::UpdateUIData()
{
    const Ptr<MyGuildData> guild = Guilds().MyGuild();
    if (!guild)
        return ClosePopup();
    std::vector kinds = {Resource::Diamond, Resource::Gold,  Resource::Fire, Resource::Wind,
                         Resource::Light,   Resource::Earth, Resource::Water};
    if (guild->m_OccupiedCapitalCount >= 1)
        kinds.push_back(Resource::BloodTax);
    const auto fill = [&](View cell, size_t index)
    {
        const Resource kind = kinds[index];
        const bool isDiamond = kind == Resource::Diamond;
        cell.SetSprite("Icon", isDiamond ? "Icon_GuildDiamond" : SNConst::GetGuildResourceIconSpriteName(kind));
        cell.SetText("NameLabel", AdminViews::NameOfResource(kind));
        cell.SetText("CountLabel", StringUtil::GetCountString(isDiamond ? MAX_DIA_COUNT : MAX_RESOURCE_COUNT,
                                                              guild->GetGuildResCount(kind)));
    };
    View(m_PopupPanelObj).Repeat("Stock", kinds.size(), STOCK_STEP, fill, 2);
}

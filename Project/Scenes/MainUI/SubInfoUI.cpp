#include "Project/Scenes/MainUI/SubInfoUI.h"

#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Scenes/MainUI/CountBadge.h"

namespace
{
constexpr std::pair<const char*, bool> ICONS[] = {{"PeriodIcon", false}, {"ReputationIcon", true}};
constexpr float ICON_STEP = 56;

bool IsListed(const ItemUsingData& boost)
{
    using enum GLEnum::ShopItemCategory;
    const Ptr<ShopItemData>& item = boost.m_ShopItemData;
    return item && boost.RemainingSeconds() > 0 && (item->m_Category == Cash || item->m_Category == Period);
}

bool IsReputation(const ItemUsingData& boost)
{
    using enum GLEnum::ShopItemType;
    return boost.Is(BeginnerReputation) || boost.Is(CrackReputation) || boost.Is(BigCrackReputation);
}
} // namespace

void SubInfoUI::OnCreate()
{
    const View view(Node());
    m_List = view["ItemPanelUI"]->Add<QuickButtonTaskUI>();
    for (const auto& entry : ICONS)
        view.OnTap(entry.first, {this, [this, icon = view[entry.first], isReputation = entry.second]
                                 { m_List->ShowTaskUI(icon, Boosts(isReputation)); }});
}

void SubInfoUI::OnHoldingChanged()
{
    if (m_Holding)
        Listen(m_Holding->ItemUsingDataUpdatedCallBack, HANDLER(CheckState));
    CheckState();
}

void SubInfoUI::CheckState()
{
    m_List->Close();
    float x = 0;
    for (const auto& [name, isReputation] : ICONS)
    {
        const size_t count = Boosts(isReputation).size();
        const Ref<SceneObject> icon = View(Node())[name];
        icon->SetActive(count > 0);
        icon->SetX(x);
        ShowCountBadge(icon, count > 1 ? std::to_string(count) : "");
        x += count > 0 ? ICON_STEP : 0;
    }
}

QuickButtonTaskUI::Tasks SubInfoUI::Boosts(bool isReputation) const
{
    QuickButtonTaskUI::Tasks boosts;
    if (m_Holding)
        for (const Ptr<ItemUsingData>& boost : m_Holding->GetItemUsingDataList())
            if (IsListed(*boost) && IsReputation(*boost) == isReputation)
                boosts.push_back(boost);
    return boosts;
}

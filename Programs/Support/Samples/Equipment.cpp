#include "Programs/Support/Samples.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Equipment/HeroItemActionPopup/HeroItemActionPopup.h"
#include "Project/Popup/Equipment/HeroItemBreakPopup/HeroItemBreakPopup.h"
#include "Project/Popup/Equipment/HeroItemEnchantPopup/HeroItemEnchantPopup.h"
#include "Project/Popup/Equipment/HeroItemMovePopup/HeroItemMovePopup.h"
#include "Project/Popup/Equipment/HeroItemProfilePopup/HeroItemProfilePopup.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr int BOW = 1043, SWORD = 1012, RICE = 2003, HOARD = 2006;

// An item in the warehouse, together with a hero who can take it.
OwnedItem Stored(int itemID)
{
    for (const auto& entry : CurrTerritory()->GetTerritoryStorageItemDataList(nullptr))
        if (entry->m_ItemGainedData->m_ItemID == itemID)
            return {entry->m_ItemGainedData->m_HeroItemData, entry, CurrTerritory()->GetHeroDataByHeroID(105)};
    return {};
}

std::vector<int64_t> GainedIDs(std::initializer_list<int> itemIDs)
{
    std::vector<int64_t> gainedIDs;
    for (const int itemID : itemIDs)
        gainedIDs.push_back(Stored(itemID).m_TerritoryHeroItemData->m_ItemGainedID);
    return gainedIDs;
}

void ShowProfile(int itemID)
{
    const OwnedItem item = Stored(itemID);
    HeroItemProfilePopup::Show(item.m_HeroItemData, item.m_TerritoryHeroItemData, item.m_TerritoryHeroData);
}

void ShowGiving()
{
    const std::vector<int64_t> chosen = GainedIDs({BOW, SWORD, RICE});
    Samples::Show<HeroItemActionPopup>().m_SelectGaindIDSet = {chosen.begin(), chosen.end()};
}

const Samples::List EQUIPMENT({
    {"Popup/HeroItemProfilePopup", [] { ShowProfile(BOW); }, "veteran"},
    {"Popup/HeroItemProfilePopup.Stack", [] { ShowProfile(HOARD); }, "veteran"},
    {"Popup/HeroItemProfilePopup.Legend", [] { HeroItemProfilePopup::Show(DM::Inst().GetHeroItemData(1014)); }, "new"},
    {"Popup/HeroItemMovePopup", [] { HeroItemMovePopup::ShowDelete(Stored(RICE)); }, "veteran"},
    {"Popup/HeroItemEnchantPopup", [] { HeroItemEnchantPopup::Show(Stored(BOW)); }, "veteran"},
    {"Popup/HeroItemBreakPopup",
     [] {
         HeroItemBreakPopup::Show(Stored(BOW), GainedIDs({BOW, SWORD, 1051, 1082, 1140}));
     },
     "veteran"},
    {"Popup/HeroItemActionPopup", ShowGiving, "veteran"},
});
} // namespace

#pragma once

#include "Project/Data/Item/HeroItemData.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Equipment/OwnedItem.h"

// Raises the enchant level of a piece of equipment. A special enchant costs extra diamonds and has better odds.
class HeroItemEnchantPopup : public MiniFramePopupBase, public OwnedItem
{
public:
    static void Show(const OwnedItem& item);

private:
    enum class EnchantType
    {
        Normal,
        Special
    };
    using Price = std::vector<std::pair<GLEnum::ItemEnchantResourceType, int>>;

    void InitDefaults() override { SetPopupSize(900, 660); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnHeroesRead();
    void UpdateItemUIData();
    void SetItemData();
    void SetResouceUIData();
    void SetButtonUIData(EnchantType type);

    // PriceOf and OddsOf may only be called if there is a next level.
    Price PriceOf(EnchantType type) const;
    float OddsOf(EnchantType type) const;
    bool IsOffered(EnchantType type) const;

    void EnchantConfirm(EnchantType type);
    void Enchant(EnchantType type);
    Routine ShowEffect(EnchantType type, Price paid, bool isSuccess);

    // The data of the next enchant level, or null after the last one.
    Ptr<HeroItemData::EnchantData> m_ItemEnchantData;
    RoutineHandle m_Effect;
};

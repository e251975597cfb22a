#pragma once

#include "Project/Data/Item/HeroItemData.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Equipment/OwnedItem.h"

// Raises a piece of equipment by one step after another. The special way costs diamonds more, for better odds.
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

    // These three need a next step.
    Price PriceOf(EnchantType type) const;
    float OddsOf(EnchantType type) const;
    bool IsOffered(EnchantType type) const;

    void EnchantConfirm(EnchantType type);
    void Enchant(EnchantType type);
    Routine ShowEffect(EnchantType type, Price paid, bool isSuccess);

    // The next step; none after the last.
    Ptr<HeroItemData::EnchantData> m_ItemEnchantData;
    RoutineHandle m_Effect;
};

#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <array>

class KingdomActionResInputUI;
struct KingdomActionReqData;

// Lets the player choose the resources that a march carries. Only "OK" changes the march.
class KingdomActionResPopup : public MiniFramePopupBase
{
public:
    using Load = std::array<int64_t, 4>;

    // Reduces the load to the capacity. The count that the player has just changed stays; of the others, the largest
    // are reduced first.
    static Load Reduced(Load load, std::optional<size_t> changed, int64_t capacity);
    // Fills the capacity with equal shares. If a stock is smaller than its share, the others get the rest.
    static Load Shared(const Load& stocks, int64_t capacity);

    MutablePtr<KingdomActionReqData> m_ActionReqData;

private:
    void InitDefaults() override { SetPopupSize(780, 580); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void TakeLimits();
    Load Stocks() const;
    Load Chosen() const;
    void Show(const Load& load, std::optional<size_t> except = {});
    void OnOKClick();

    // What the march can carry besides its own food.
    int64_t m_Capacity = 0;
    std::array<Ref<KingdomActionResInputUI>, 4> m_InputUIList;
};

#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <array>

class KingdomActionResInputUI;
struct KingdomActionReqData;

// Loads a march with silver, food, wood and iron, within what it can carry besides its own food. Only OK changes it.
class KingdomActionResPopup : public MiniFramePopupBase
{
public:
    using Load = std::array<int64_t, 4>;

    // Takes what is too much from those that the player has not just changed, from the largest first.
    static Load Reduced(Load load, std::optional<size_t> changed, int64_t capacity);
    // Equal shares; what a small stock leaves of its share goes to the others.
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

#pragma once
// These popups show the heroes and units of a force that is not on a march. They look like MilitaryDetailPopup, which
// shows those of a march.

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct DispatchHeroData;
struct KingdomActionReqData;
struct TerritoryHeroData;

class ForceDetailPopupBase : public MainFramePopupBase
{
protected:
    using Heroes = std::vector<Ptr<TerritoryHeroData>>;

    // Shows all `heroes`, the commander first, but only the units of `leaders`. Without a commander, closes the popup.
    void ShowForce(const Heroes& heroes, const Heroes& leaders, const std::string& userNickName = {});

private:
    std::string TemplateName() const final { return "MilitaryDetailPopup"; }
};

// Shows the force of a march that is being set up.
class KingdomActionDetailPopup : public ForceDetailPopupBase
{
public:
    MutablePtr<KingdomActionReqData> m_ActionReqData;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};

// Shows the force of a hero who supports another holding, or who has come to support this one.
class DispatchDetailPopup : public ForceDetailPopupBase
{
public:
    Ptr<DispatchHeroData> m_DispatchHeroData;
    bool m_IsMine = false;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};

#pragma once
// The heroes and units of a force that is on no march, laid out like those of one that is.

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct DispatchHeroData;
struct KingdomActionReqData;
struct TerritoryHeroData;

class ForceDetailPopupBase : public MainFramePopupBase
{
protected:
    using Heroes = std::vector<Ptr<TerritoryHeroData>>;

    // The commander is the first hero; without one the popup closes. The units are those of the leaders.
    void ShowForce(const Heroes& heroes, const Heroes& leaders, const std::string& userNickName = {});

private:
    std::string TemplateName() const final { return "MilitaryDetailPopup"; }
};

// Of a march that is being set up.
class KingdomActionDetailPopup : public ForceDetailPopupBase
{
public:
    MutablePtr<KingdomActionReqData> m_ActionReqData;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};

// Of a hero who supports another holding, or has come to support this one.
class DispatchDetailPopup : public ForceDetailPopupBase
{
public:
    Ptr<DispatchHeroData> m_DispatchHeroData;
    bool m_IsMine = false;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};

#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

class View;
struct HeroUnitData;

// Reveals a hero whom the player has just gained, with more effects for higher grades. The code that opens the popup
// sets the fields.
class TempleNewHeroPopup : public ScalablePopupBase
{
public:
    enum class NewHeroType
    {
        Hire,
        Collect,
        Reward,
        Evolve
    };

    Ptr<HeroUnitData> m_HeroUnitData;
    NewHeroType m_NewHeroType = NewHeroType::Hire;

protected:
    virtual void Announce(const View& view) const;

private:
    std::string TemplateName() const final { return "TempleNewHeroPopup"; }
    void InitScripts() override;
    void OnHiding() override;
};

// Shows a hero whom the player has gained through an item.
class NewHeroInfoPopup : public TempleNewHeroPopup
{
    void Announce(const View& view) const override;
};

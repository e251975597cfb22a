#pragma once
// Portraits of units, technologies, board entries, shop items, events and rewards. PortraitUI.h explains how to place
// and fill a portrait.

#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Popup/Common/Portraits/PortraitUI.h"

struct ArmUnitData;
struct HeroItemData;
struct IArmCorpsData;
struct IShopItemData;
struct TechnologyData;

// Shows an army unit, the mark of its section (infantry, cavalry and so on), and how many of these units there are.
class PopupCommonArmUnitProfileUI : public PortraitUI
{
public:
    // `corps` is whoever has the units, for example a hero or a holding. If it is null, no count is shown.
    void SetData(const Ptr<ArmUnitData>& unit, const Ptr<IArmCorpsData>& corps = {}, int64_t additionalCount = 0);
    // For a count that doesn't come from a corps, such as one in a report.
    void SetData(const Ptr<ArmUnitData>& unit, int64_t count);
    void ShowProfilePopup() override;

    // Which units the player can dismiss in the profile popup.
    GLEnum::ArmUnitDeleteType m_ArmUnitDeleteType = GLEnum::ArmUnitDeleteType::None;

private:
    void FindObjects() override;

    Ptr<ArmUnitData> m_ArmUnitData;
    Ptr<IArmCorpsData> m_ArmCorpsData;
    int64_t m_AdditionalCount = 0;
    Ref<Sprite> m_ArmSectionSprite;
};

// Shows the technology's level in the current holding.
class PopupCommonTechProfileUI : public PortraitUI
{
public:
    void SetData(const Ptr<TechnologyData>& tech);
    void ShowProfilePopup() override;

private:
    Ptr<TechnologyData> m_TechData;
};

class PopupCommonBoardProfileUI : public PortraitUI
{
public:
    void SetData(const Ptr<ManageInfoData::BoardData>& board);
};

class PopupCommonShopItemProfileUI : public PortraitUI
{
public:
    // If `ribbon` isn't empty, this text is on a ribbon across the top of the picture.
    void SetData(const Ptr<IShopItemData>& item, std::string_view ribbon = {});

private:
    void FindObjects() override;

    Ref<Label> m_RibbonLabel;
};

class PopupCommonEventItemProfileUI : public PortraitUI
{
public:
    // `event` is an EventData::Event, an EventData::Weekly or an EventData::WeeklyEvent.
    template <class Event>
    void SetData(const Ptr<Event>& event)
    {
        if (ShowIf(bool(event)))
            Draw(event->m_ProfileSpriteName, event->Title());
    }

private:
    void Draw(const std::string& spriteName, const std::string& title);
};

// An item as a reward. It is 72 wide, and its name is hidden. Its template is "Popup/Common/CommonRewardItemUI".
class PopupCommonRewardItemProfileUI : public PortraitUI
{
public:
    // Equipment shows the icon of its item type, unless `showsItemType` is false.
    void SetData(const Ptr<HeroItemData>& item, int64_t count = 0, bool showsItemType = true);

private:
    void FindObjects() override;

    Ref<Sprite> m_IconSprite;
    Ref<Sprite> m_FrameSprite;
};

#pragma once
// Units, arts, board entries, goods, events and rewards. PortraitUI.h tells how a portrait is placed and filled; the
// template of PopupCommonXUI is "Popup/Common/CommonXUI".

#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Popup/Common/Portraits/PortraitUI.h"

struct ArmUnitData;
struct HeroItemData;
struct IArmCorpsData;
struct IShopItemData;
struct TechnologyData;

// With the mark of its section, and how many of it the corps has: a holding, its injured, a hero, a land.
class PopupCommonArmUnitProfileUI : public PortraitUI
{
public:
    // Without a corps no count is shown.
    void SetData(const Ptr<ArmUnitData>& unit, const Ptr<IArmCorpsData>& corps = {}, int64_t additionalCount = 0);
    // A count that no corps holds: of a report, or a choice.
    void SetData(const Ptr<ArmUnitData>& unit, int64_t count);
    void ShowProfilePopup() override;

    // What its profile popup lets the player dismiss.
    GLEnum::ArmUnitDeleteType m_ArmUnitDeleteType = GLEnum::ArmUnitDeleteType::None;

private:
    void FindObjects() override;

    Ptr<ArmUnitData> m_ArmUnitData;
    Ptr<IArmCorpsData> m_ArmCorpsData;
    int64_t m_AdditionalCount = 0;
    Ref<Sprite> m_ArmSectionSprite;
};

// With its level in the current holding.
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
    // A text lays a ribbon across its top.
    void SetData(const Ptr<IShopItemData>& item, std::string_view ribbon = {});

private:
    void FindObjects() override;

    Ref<Label> m_RibbonLabel;
};

class PopupCommonEventItemProfileUI : public PortraitUI
{
public:
    // A listed event, a week, or an event of the week.
    template <class Event>
    void SetData(const Ptr<Event>& event)
    {
        if (ShowIf(bool(event)))
            Draw(event->m_ProfileSpriteName, event->Title());
    }

private:
    void Draw(const std::string& spriteName, const std::string& title);
};

// An item that is given: 72 wide, and its name is hidden. Its template is "Popup/Common/CommonRewardItemUI".
class PopupCommonRewardItemProfileUI : public PortraitUI
{
public:
    // Equipment wears the mark of its kind, unless `showsItemType` is off.
    void SetData(const Ptr<HeroItemData>& item, int64_t count = 0, bool showsItemType = true);

private:
    void FindObjects() override;

    Ref<Sprite> m_IconSprite;
    Ref<Sprite> m_FrameSprite;
};

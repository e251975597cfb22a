#pragma once

#include "Project/Data/ArmyBase/ArmyBaseHeroData.h"
#include "Project/Data/Hero/ExternalHeroData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/List/RecyclerRow.h"

class View;
struct DispatchHeroData;
struct HeroShrineExpData;
struct TerritorySimpleData;

// The row of one of the player's heroes: where the hero is and what the hero does, with a button that leads there.
class HeroActionHeroItemUI : public RecyclerRow<TerritoryHeroData>
{
public:
    Ptr<TerritorySimpleData> m_TerritorySimpleData;
    Handler<GLEnum::HeroActionType> m_ShowTab;

private:
    struct Action
    {
        std::string caption;
        Handler<> act;
    };

    void FindObjects() override;
    void SetUIData() override;
    void DrawHome(const View& view) const;
    void DrawPost(const View& view) const;
    void DrawMark(const View& view) const;
    bool IsHere() const;
    bool IsPosted() const;
    bool IsAtArmyBase() const;
    bool MayOrganize() const;
    // What the row's button does; nothing if the row has no button.
    std::optional<Action> ChooseAction();
    void ShowCorps();
    void ShowPost();
    void Visit();
    void ShowProfileAction();
};

// A hero who supports a holding (`m_Dispatch`), or who takes part in a shrine's raid (`m_Raid`). The other field is
// null.
struct HeroAbroad : ExternalHeroData
{
    Ptr<DispatchHeroData> m_Dispatch;
    Ptr<HeroShrineExpData> m_Raid;
};

class HeroActionDispatchItemUI : public RecyclerRow<HeroAbroad>
{
public:
    bool m_IsMine = false;

private:
    void FindObjects() override;
    void SetUIData() override;
    void OnUpdate() override;
    void DrawButtons();
    void OnHeroProfileClick();
    void OnBGClick();
    void OnDispatchingBtnClick();
    void OnReturnExploreBtnClick();

    // A copy of the raid's end time. When the raid's end time changes, the buttons are drawn again.
    DateTime m_RaidEnd;
};

class HeroActionArmyBaseItemUI : public RecyclerRow<ArmyBaseHeroData>
{
    void FindObjects() override;
    void SetUIData() override;
    void ShowProfileAction();
    void OnVisitBtnClick();
};

// The three kinds of rows of the roster.
#pragma once

#include "Project/Data/ArmyBase/ArmyBaseHeroData.h"
#include "Project/Data/Hero/ExternalHeroData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/List/RecyclerRow.h"

class View;
struct DispatchHeroData;
struct HeroShrineExpData;
struct TerritorySimpleData;

// One of the player's heroes: what he does, where, and the way there.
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
    // None where there is nothing to do.
    std::optional<Action> ChooseAction();
    void ShowCorps();
    void ShowPost();
    void Visit();
    void ShowProfileAction();
};

// A hero who supports another holding or this one, or who is on a shrine's raid: one of the two.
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

    // As it is drawn. The raid may begin while the player looks at it.
    DateTime m_RaidEnd;
};

class HeroActionArmyBaseItemUI : public RecyclerRow<ArmyBaseHeroData>
{
    void FindObjects() override;
    void SetUIData() override;
    void ShowProfileAction();
    void OnVisitBtnClick();
};

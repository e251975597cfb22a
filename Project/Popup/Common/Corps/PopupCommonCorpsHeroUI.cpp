#include "Project/Popup/Common/Corps/PopupCommonCorpsHeroUI.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsSlotUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;

namespace
{
// Decides whether a hero's card can be dragged, and what happens when it is dropped.
class UIHeroCorpsUI : public SlotDragItem
{
    bool CanLeave() override
    {
        if (Card().IsCommander())
            return false;
        if (Card().IsLocked())
            GL::Inst().ShowAlertPopup(Message::DeployMilitaryCorpsTitle, Message::CantLordOrDeployedHeroMessage);
        return !Card().IsLocked();
    }

    void DropOn(SlotContainer& target, SlotContainer& source) override
    {
        const auto* slot = dynamic_cast<PopupCommonCorpsSlotUI*>(&target);
        if (slot ? slot->IsCommanderSlot() : !dynamic_cast<UIHeroCorpsContainer*>(&target))
            return;
        if (const Ref<PopupCommonCorpsHeroUI> other = slot ? slot->GetItem() : nullptr)
            other->Node().Get<UIHeroCorpsUI>()->MoveInto(source);
        MoveInto(target);
    }

    void OnMoved() override { Card().UpdateUI(); }

    PopupCommonCorpsHeroUI& Card() const { return *Node().Get<PopupCommonCorpsHeroUI>(); }
};
} // namespace

REGISTER_COMPONENT(UIHeroCorpsUI, "corps-hero-drag");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonCorpsHeroUI, "corps-hero");

void PopupCommonCorpsHeroUI::FindObjects()
{
    if (m_Face)
        return;
    const View view = Node();
    m_Face = view.Get<Sprite>("ProfileSprite");
    m_Frame = view.Get<Sprite>("ProfileFGSprite");
    m_ArmMark = view.Get<Sprite>("ArmMarkSprite");
    m_Glow = view["EffectSprite"];
    m_Suit = view.Get<Sprite>("SuitSprite");
    m_Position = view.Get<Sprite>("PositionSprite");
    m_Region = view.Get<Sprite>("RegionSprite");
    m_Lock = view["LockUI"];
    m_LevelBadge = view.Get<Sprite>("HeroLevelUI");
    m_LevelLabel = view.Get<Label>("HeroLevelLabel");
    m_NameLabel = view.Get<Label>("HeroNameLabel");
    view.On(ButtonTrigger::OnClick, "", HANDLER(OnItemClick));
}

void PopupCommonCorpsHeroUI::SetData(Ptr<TerritoryHeroData> hero)
{
    m_TerritoryHeroData = std::move(hero);
    UpdateUI();
}

void PopupCommonCorpsHeroUI::SetUIType(int type)
{
    m_UIType = type;
    UpdateUI();
}

void PopupCommonCorpsHeroUI::UpdateUI()
{
    if (!m_TerritoryHeroData)
        return;
    FindObjects();
    const TerritoryHeroData& hero = *m_TerritoryHeroData;
    const Ref<PopupCommonCorpsSlotUI> slot = Node().Above<PopupCommonCorpsSlotUI>();
    const ArmSectionType section = slot ? slot->Section() : hero.m_ArmSectionType;
    const bool showsLikes = m_UIType != 0;

    ShowHeroFace(*m_Face, hero);
    ShowHeroFrame(*m_Frame, hero.m_Grade);
    ShowHeroLevel(*m_LevelBadge, *m_LevelLabel, hero.m_Level);
    m_NameLabel->SetText(Literal(DM::GetHeroUnitName(m_TerritoryHeroData, User().m_NickName)));
    m_ArmMark->SetSpriteName(SNConst::GetArmMarkSpriteName(section));
    m_Position->SetSpriteName(SNConst::HeroLikePositionIconSpriteName(hero.m_LikePosition));
    m_Region->SetSpriteName(hero.RegionIconSpriteName());

    m_Suit->Node().SetActive(bool(slot));
    m_LevelBadge->Node().SetActive(!slot && !showsLikes);
    m_Position->Node().SetActive(!slot && showsLikes);
    m_ArmMark->Node().Parent()->SetActive(!showsLikes && section != ArmSectionType::None);
    m_Region->Node().SetActive(showsLikes);
    m_Lock->SetActive(IsLocked());
}

void PopupCommonCorpsHeroUI::UpdateGoodnessPoint(float point)
{
    FindObjects();
    m_Suit->SetSpriteName(SNConst::GetCorpsGoodnessSpriteName(point));
}

void PopupCommonCorpsHeroUI::EffectArmSection(bool isEffect)
{
    FindObjects();
    m_Glow->SetActive(isEffect && IsCommander());
}

bool PopupCommonCorpsHeroUI::IsCommander() const
{
    const Ref<PopupCommonCorpsSlotUI> slot = Node().Above<PopupCommonCorpsSlotUI>();
    return slot && slot->IsCommanderSlot();
}

bool PopupCommonCorpsHeroUI::IsLocked() const
{
    if (!m_TerritoryHeroData || !m_TerritoryHeroData->m_TerritoryData)
        return false;
    const TerritoryData& holding = *m_TerritoryHeroData->m_TerritoryData;
    const int64_t id = m_TerritoryHeroData->m_HiredID;
    return holding.IsHeroDeployedBuilding(id) || holding.IsPatrolHero(id) || holding.IsTrainingHero(id) ||
           holding.IsLordHero(*m_TerritoryHeroData);
}

void PopupCommonCorpsHeroUI::OnItemClick()
{
    if (!m_TerritoryHeroData || !m_ItemClickInfoCallBack)
        return;
    PlayButtonSound();
    m_ItemClickInfoCallBack.CallIfAlive(m_TerritoryHeroData);
}

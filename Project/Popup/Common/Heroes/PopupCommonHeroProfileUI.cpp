#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/Heroes/HeroStarsUI.h"
#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"
#include "Project/Popup/Screen.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonHeroProfileUI, "hero-profile");

namespace
{
constexpr int LEVEL_BG_MIN_WIDTH = 32;
constexpr int LEVEL_BG_LABEL_GAP = 10;
constexpr int HIGHEST_BRONZE_GRADE = 8;
} // namespace

void ShowHeroFace(Sprite& face, const HeroUnitData& hero)
{
    const std::string stranger = hero.m_Sex == GLEnum::UnitSexType::Female ? "None_01" : "None_02";
    const std::string& own = hero.m_ProfileSpriteName;
    if (const auto atlas = GL::Inst().LoadResMgrHeroProfileAtlas(own); HasSprite(atlas, own))
        face.SetSprite(atlas, own);
    else
        face.SetSprite(GL::Inst().LoadResMgrHeroProfileAtlas(stranger), stranger);
}

void ShowHeroFrame(Sprite& frame, int grade)
{
    frame.SetSpriteName(grade > HIGHEST_BRONZE_GRADE ? "ProfileFG_9" : "ProfileFG");
}

void ShowHeroLevel(Sprite& badge, Label& label, int level)
{
    label.SetText(std::to_string(level));
    badge.SetWidth(std::max(LEVEL_BG_MIN_WIDTH, int(label.PrintedSize().x) + LEVEL_BG_LABEL_GAP));
    label.Node().SetPosition(badge.LocalRect().Center());
}

// ---- Setting up the widget

void PopupCommonHeroProfileUI::Read(const Attributes& attributes)
{
    m_Level = attributes.Choice("level", m_Level);
    m_Tap = attributes.Choice("tap", m_Tap);
    m_ShowsName = attributes.Flag("hero-name", m_ShowsName);
    m_ShowsStars = attributes.Flag("stars", m_ShowsStars);
    m_Animates = attributes.Flag("animate", m_Animates);
    m_IsStarSpace = attributes.Flag("star-space", m_IsStarSpace);
    m_IsShowNewItem = attributes.Flag("new-item", m_IsShowNewItem);
    m_HidesWhenEmpty = attributes.Text("empty") == "hide";
}

void PopupCommonHeroProfileUI::OnCreate()
{
    FindObjects();
    AllowTaps();
}

void PopupCommonHeroProfileUI::FindObjects()
{
    if (m_Face)
        return;
    const View view = Node();
    m_Face = view.Get<Sprite>("ProfileSprite");
    m_Frame = view.Get<Sprite>("ProfileFGSprite");
    m_Empty = view["ProfileEmptySprite"];
    m_NameUI = view["HeroNameUI"];
    m_NameLabel = view.Get<Label>("HeroNameLabel");
    m_LevelBadge = view.Get<Sprite>("HeroLevelUI");
    m_LevelLabel = view.Get<Label>("HeroLevelLabel");
    m_NewItemMark = view["NewItemMarkSprite"];
    m_Stars = view.Get<HeroStarsUI>("HeroStarsUI");
    m_Stars->m_Animates = m_Animates;
    // Only some templates have these.
    m_ArmMark = Node().Find<Sprite>("ArmMarkSprite");
    m_CorpsFlag = Node().Find<Sprite>("CorpsSprite");
    view.On(ButtonTrigger::OnClick, "", HANDLER(OnProfileClick));
}

// ---- Showing a hero

void PopupCommonHeroProfileUI::SetData(Ptr<HeroUnitData> hero, Ptr<TerritoryData> holding)
{
    const Ptr<UserInfoData>& user = DM::Inst().UserInfoData();
    m_HeroUnitData = std::move(hero);
    m_TerritoryData = holding ? std::move(holding) : user->CurrTerritoryData();
    m_UserNickName = user->m_NickName;
    UpdateUIData();
}

void PopupCommonHeroProfileUI::SetForeign(Ptr<HeroUnitData> hero, std::string userNickName)
{
    m_HeroUnitData = std::move(hero);
    m_TerritoryData = nullptr;
    m_UserNickName = std::move(userNickName);
    UpdateUIData();
}

void PopupCommonHeroProfileUI::UpdateUIData()
{
    FindObjects();
    const HeroUnitData* hero = m_HeroUnitData.Get();
    m_Empty->SetActive(!hero);
    m_Face->Node().SetActive(hero);
    m_NameUI->SetActive(hero && m_ShowsName);
    ShowHeroFrame(*m_Frame, hero ? hero->m_Grade : 0);
    int level = 0;
    if (hero)
    {
        ShowHeroFace(*m_Face, *hero);
        m_NameLabel->SetText(Literal(DM::GetHeroUnitName(m_HeroUnitData, m_UserNickName)));
        level = m_Level == PortraitLevel::Collected ? DM::Inst().GetCollectedHeroLevel(hero->m_ID) : hero->m_Level;
    }
    UpdateLevelUI(level);
    ShowMarks();
    AllowTaps();
    if (m_HidesWhenEmpty)
        Node().SetActive(hero);
}

void PopupCommonHeroProfileUI::UpdateLevelUI(int level)
{
    FindObjects();
    const bool hasBadge = m_HeroUnitData && level != 0 && m_Level != PortraitLevel::No;
    m_LevelBadge->Node().SetActive(hasBadge);
    if (hasBadge)
        ShowHeroLevel(*m_LevelBadge, *m_LevelLabel, level);

    // Stars with the pivot `Right` are in the same row as the level badge, so they must leave the badge's width free.
    const bool sharesRow = m_Stars->Node().Get<Widget>()->GetPivot() == Pivot::Right;
    const int corner = hasBadge ? m_LevelBadge->Width() : m_IsStarSpace ? LEVEL_BG_MIN_WIDTH : 0;
    m_Stars->SetGrade(m_HeroUnitData && m_ShowsStars ? m_HeroUnitData->m_Grade : 0, sharesRow ? float(corner) : 0);
}

void PopupCommonHeroProfileUI::ShowMarks()
{
    const Ptr<TerritoryHeroData> hired = m_HeroUnitData.As<TerritoryHeroData>();
    const bool isOwn = hired && m_TerritoryData && m_TerritoryData->GetHeroData(hired->m_HiredID);
    m_NewItemMark->SetActive(isOwn && m_IsShowNewItem && m_TerritoryData->IsNewHeroItemInHero(hired->m_HiredID));
    if (m_ArmMark)
        m_ArmMark->SetSpriteName(m_HeroUnitData ? SNConst::GetArmMarkSpriteName(m_HeroUnitData->m_ArmSectionType) : "");
    if (m_CorpsFlag)
    {
        const Ptr<HeroCorpsData> corps = isOwn ? m_TerritoryData->GetHeroCorpsData(hired->m_HiredID) : nullptr;
        m_CorpsFlag->SetSpriteName(corps ? SNConst::GetCorpFlagIconSpriteName(corps->m_CorpsFlagID) : "");
    }
}

// ---- Taps on the portrait

void PopupCommonHeroProfileUI::SetProfileClickCallback(Handler<> onTap)
{
    m_ProfileClickCallBack = std::move(onTap);
    m_Tap = PortraitTap::No;
    AllowTaps();
}

void PopupCommonHeroProfileUI::SetTap(PortraitTap tap)
{
    m_ProfileClickCallBack = {};
    m_Tap = tap;
    AllowTaps();
}

// While the portrait has no use for taps, they go to the row behind it.
void PopupCommonHeroProfileUI::AllowTaps()
{
    Node().Get<TouchArea>()->SetEnabled(m_ProfileClickCallBack || (m_HeroUnitData && m_Tap != PortraitTap::No));
}

void PopupCommonHeroProfileUI::OnProfileClick()
{
    if (m_Tap != PortraitTap::Quiet)
        PlayButtonSound();
    if (m_ProfileClickCallBack)
        m_ProfileClickCallBack.CallIfAlive();
    else
        ShowProfilePopup(m_TerritoryData, m_HeroUnitData);
}

void PopupCommonHeroProfileUI::ShowProfilePopup(const Ptr<TerritoryData>& holding, const Ptr<HeroUnitData>& hero)
{
    if (hero)
        HeroCardProfilePopup::Show(hero, holding);
}

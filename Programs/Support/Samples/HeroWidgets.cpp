#include "Programs/Support/Samples.h"

#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsHeroUI.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsProfileUI.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsSlotUI.h"
#include "Project/Popup/Common/Heroes/CommonSkillSlotUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroWithUnitUI.h"
#include "Project/Popup/Common/Items/ItemGridUI.h"
#include "Project/Popup/Common/Items/PopupCommonItemUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/FacebookSharePopup/FacebookSharePopup.h"

using namespace GLEnum;

namespace
{
// Heroes of the lord in LocalServer/Data/Lords/veteran.json.
constexpr int LORD = 902, COMMANDER = 801, FOLLOWER = 701, IDLE = 105, HURT = 703, FARMER = 101, PATROL = 301,
              EVOLVED = 401;
constexpr int STRANGER = 503; // a hero whom this lord has not hired

Ptr<TerritoryHeroData> Hired(int heroID)
{
    return CurrTerritory()->GetHeroDataByHeroID(heroID);
}

View Load(const std::string& name)
{
    View(GL::Inst().GameUIRootObj()).Show("MainUIPanel", false);
    return GL::LoadCommonSceneObject(GL::Inst().GameUIRootObj(), "Prefabs/Samples/" + name);
}

// ---- Widgets for heroes, items and skills

void ShowPortraits(const View& view)
{
    using Portrait = PopupCommonHeroProfileUI;
    const std::vector<Ptr<HeroUnitData>> album = DM::Inst().GetCollectionHeroUnitList(0);
    view.Repeat("Grade", 10, {104, 0},
                [&](View cell, size_t index)
                {
                    const int grade = int(index) + 1;
                    const Ptr<HeroUnitData> model = FirstWith(album, &HeroUnitData::m_Grade, grade);
                    const auto hero = MakePtr<HeroUnitData>(model ? *model : *Hired(LORD));
                    hero->m_Grade = grade;
                    hero->m_Level = grade * grade;
                    cell.Get<Portrait>()->SetData(hero);
                });
    view.Get<Portrait>("Nobody")->SetData(nullptr);
    view.Get<Portrait>("LongestName")
        ->SetData(std::ranges::max(album, {}, [](auto& hero) { return hero->Name().size(); }));
    view.Get<Portrait>("Simple")->SetData(Hired(FOLLOWER));
    view.Get<Portrait>("Mini2")->SetData(Hired(HURT));
    view.Get<Portrait>("Mini")->SetData(Hired(COMMANDER));
    view.Get<PopupCommonHeroWithUnitUI>("Selected")->SetData(Hired(FOLLOWER));
    view.Get<PopupCommonHeroWithUnitUI>("Unselected")->SetData(Hired(HURT), false);
    view.Get<Portrait>("Hurt")->SetData(Hired(HURT));
    HeroViews::ShowCorpsFigures(view.At("HurtFigures"), *Hired(HURT), 999'999, 999'999);
}

void ShowWidgets()
{
    static constexpr int HEROES[] = {COMMANDER, FOLLOWER, FARMER, PATROL, IDLE};
    const View view = Load("HeroWidgets");
    ShowPortraits(view);
    view.Repeat("Service", 5, {120, 0},
                [](View cell, size_t index) { cell.Get<PopupCommonCorpsProfileUI>()->SetHero(Hired(HEROES[index])); });
    view.Repeat("Card", 4, {98, 0},
                [](View cell, size_t index)
                {
                    cell.Get<PopupCommonCorpsHeroUI>()->SetData(Hired(HEROES[index]));
                    cell.Get<PopupCommonCorpsHeroUI>()->SetUIType(int(index % 2));
                });

    TerritoryData::ItemList items = CurrTerritory()->GetHeroEquipItemDataList(*Hired(COMMANDER));
    std::ranges::copy(CurrTerritory()->GetTerritoryStorageItemDataList(nullptr), std::back_inserter(items));
    items.resize(25);
    items.emplace_back();
    view.Get<PopupCommonItemProfileUI>("LargeItem")->SetOwned(items.front());
    view.Repeat(
        "Item", items.size(), {70, -70},
        [&](View cell, size_t index) { cell.Get<PopupCommonItemProfileUI>()->SetOwned(items[index]); }, 13);
    view.Get<CommonSkillSlotUI>("Skill")->SetData(
        *Hired(COMMANDER)->GetLearnedSkillDataList(true).front()->HeroSkillData());
}

// ---- Dragging heroes into a formation

// Shows a formation, and cards of heroes who can be dragged into it.
class FormationSample : public Component
{
    void OnCreate() override
    {
        const View view = Node();
        const Ptr<FormationData> formation = DM::Inst().GetFormationData(HeroFormation::Wedge);
        m_Slots = {view.Get<PopupCommonCorpsSlotUI>("Commander")};
        m_Slots[0]->SetCommanderPlace();
        m_Slots[0]->SetHero(Hired(COMMANDER))->EffectArmSection(true);
        const auto fill = [&](View cell, size_t index)
        {
            const auto place = formation->GetPositionData(int(index));
            m_Slots.push_back(cell.Get<PopupCommonCorpsSlotUI>());
            m_Slots.back()->SetPlace(int(index), place->m_ArmSection, place->m_PostionType);
            m_Slots.back()->m_ItemSlotDataChangeCallBack = HANDLER(Redraw);
        };
        view.Repeat("Position", 8, {100, -100}, fill, 4);
        m_Slots[1]->SetHero(Hired(FOLLOWER));
        m_Slots.back()->SetPreview(Hired(IDLE));

        m_Cards = view["Cards"];
        view.Get<UIHeroCorpsContainer>("Candidates")->m_ContainerItemChangeCallBack = HANDLER(Redraw);
        for (const Ptr<TerritoryHeroData>& hero : CurrTerritory()->GetUserHeroDataList(false))
            if (hero->m_ID != COMMANDER && hero->m_ID != FOLLOWER && hero->m_TerritoryID == User().m_CurrTerritoryID)
            {
                const Ref<SceneObject> card = GL::LoadCommonCorpsHeroUI(m_Cards);
                card->SetName("Hero" + std::to_string(hero->m_ID));
                card->Get<PopupCommonCorpsHeroUI>()->SetData(hero);
            }
        Redraw();
    }

    void Redraw()
    {
        for (int index = 0; const Ref<SceneObject>& card : m_Cards->Children())
        {
            card->SetPosition(Vec2{float(index % 5), float(index / 5)} * Vec2{104, -100});
            ++index;
        }
        TerritoryData::HeroList placed;
        for (const Ref<PopupCommonCorpsSlotUI>& slot : m_Slots)
            if (slot->Hero() && !slot->IsCommanderSlot())
                placed.push_back(slot->Hero());
        for (const Ref<PopupCommonCorpsSlotUI>& slot : m_Slots)
            slot->CheckHeroGoodness(m_Slots[0]->Hero(), placed);
    }

    std::vector<Ref<PopupCommonCorpsSlotUI>> m_Slots;
    Ref<SceneObject> m_Cards;
};

void ShowDragging()
{
    const View view = Load("Dragging");
    view.Get<PopupCommonHeroProfileUI>("Wearer")->SetData(Hired(COMMANDER));
    for (const char* grid : {"Equipment", "Inventory", "Storage"})
        view.Get<ItemGridUI>(grid)->SetData(Hired(COMMANDER));
    view[""]->Add<FormationSample>();
}

// ---- Dialog that shows a hero

void AskWithHero()
{
    GL::Inst().ShowConfirmWithHeroPopup(Message::DeployMilitaryCorpsTitle, Message::HeroCorpsArmunitMoveToCommander,
                                        Hired(COMMANDER), {});
}

// ---- Dialog for sharing a success

void Share(FacebookShareType type, int condition, const std::any& subData, int64_t subLongData)
{
    Samples::Show<FacebookSharePopup>().m_Offer = {type, subData, subLongData,
                                                   Tuning().GetFacebookBoastData(type, condition)};
}

// ---- List of the samples in this file

using enum FacebookShareType;

const Samples::List HERO_WIDGETS({
    {"Samples/HeroWidgets", ShowWidgets, "veteran"},
    {"Samples/Dragging", ShowDragging, "veteran"},
    {"Samples/HeroCollection", [] { Load("HeroCollection"); }, "veteran"},
    {"Popup/AlertPopup.Hero", AskWithHero, "veteran"},
    {"Popup/FacebookSharePopup", [] { Share(HireHero, 5, DM::Inst().GetHeroUnitData(FOLLOWER), 1); }, "veteran"},
    {"Popup/FacebookSharePopup.Collected", [] { Share(HireHero, 5, DM::Inst().GetHeroUnitData(STRANGER), 1); },
     "veteran"},
    {"Popup/FacebookSharePopup.Collection", [] { Share(CollectHero, 1, {}, 1); }, "veteran"},
    {"Popup/FacebookSharePopup.Guild", [] { Share(CreateGuild, -1, {}, 1); }, "veteran"},
    {"Popup/FacebookSharePopup.VIP", [] { Share(LevelupVIP, 1, DM::Inst().GetVIPInfoDataByLevel(3), 0); }, "veteran"},
    {"Popup/FacebookSharePopup.Chapter", [] { Share(MainQuest, 0, {}, 0); }, "veteran"},
    {"Popup/FacebookSharePopup.Heroine", [] { Share(GetHeroine, -1, DM::Inst().GetHeroUnitData(LORD), 1); }, "veteran"},
    {"Popup/FacebookSharePopup.Evolved", [] { Share(GetHeroine, -1, DM::Inst().GetHeroUnitData(EVOLVED), -1); },
     "veteran"},
});
} // namespace

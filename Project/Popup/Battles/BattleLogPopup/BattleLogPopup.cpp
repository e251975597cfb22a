#include "Project/Popup/Battles/BattleLogPopup/BattleLogPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/Army/ArmAttackData.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/WeaponData.h"
#include "Project/Data/DM.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Battles/BattleViews.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/List/RecyclerView.h"

using GLEnum::ArmSectionType;
using enum Message;

namespace
{
constexpr int64_t MOST_LOSSES = 99'999'999;
constexpr int64_t MOST_UNITS = 999'999;
constexpr float SECTION_STEP = 40;
constexpr float BESIDE_THE_HEADING = 100;
constexpr std::array SECTIONS = {ArmSectionType::Infantry, ArmSectionType::Archery,   ArmSectionType::Cavalry,
                                 ArmSectionType::Wizardry, ArmSectionType::SiegeUnit, ArmSectionType::SpecialForces,
                                 ArmSectionType::Transport};

// One line of the log: a single hit, or a heading if `hit` is null.
struct LogLine
{
    MutablePtr<BattleLogInfoData> log;
    const TurnData* turn = nullptr;
    const TurnAttackTargetData* hit = nullptr;
    GLEnum::WeaponType weapon = GLEnum::WeaponType::None;
};

std::vector<Ptr<LogLine>> LinesOf(const MutablePtr<BattleLogInfoData>& log, const BattleLogData& entry)
{
    std::vector<Ptr<LogLine>> lines;
    const TurnAttackData* before = nullptr;
    for (const TurnData& turn : entry.m_TurnDataList)
    {
        if (!turn.m_TurnAttackData)
            continue;
        const TurnAttackData& attack = *turn.m_TurnAttackData;
        if (!before || !attack.IsOfSameSection(*before))
            lines.push_back(MakePtr<LogLine>(LogLine{log, &turn}));
        const auto weapon = attack.m_ATKHeroID == -1 ? PickWeapon(attack.m_ATKArmUnitType) : GLEnum::WeaponType::None;
        for (const TurnAttackTargetData& hit : turn.m_TurnAttackTargetList)
            lines.push_back(MakePtr<LogLine>(LogLine{log, &turn, &hit, weapon}));
        before = &attack;
    }
    return lines;
}

// Shows the picture of a hero, the gate or a unit, and returns the name.
std::string ShowFighter(Sprite& picture, const BattleSide& side, int heroID, int unitType)
{
    const bool isGate = heroID == -1 && unitType == BATTLE_WALL;
    const Ptr<ArmUnitData> unit = heroID != -1 || isGate ? nullptr : DM::Inst().GetArmUnitData(unitType);
    picture.SetSprite(GL::Inst().LoadResMgrArmUnitProfileAtlas(), isGate ? SNConst::BATTLE_CASTLE_GATE_ICON
                                                                  : unit ? unit->m_IconSpriteName
                                                                         : "");
    ShowHeroFace(picture, heroID);
    if (isGate)
        return DisplayText(BattleLogCastleGate);
    return unit ? unit->Name() : HeroName(side, heroID);
}

DisplayText BlowOf(const TurnData& turn)
{
    const TurnAttackData& attack = *turn.m_TurnAttackData;
    if (attack.m_ATKHeroID != -1)
        return turn.m_TurnActiveSkillList.empty() ? BattleLogHeroNormalAtk : BattleLogHeroSkillAtk;
    const Ptr<ArmUnitData> unit =
        attack.m_ATKArmUnitType == BATTLE_WALL ? nullptr : DM::Inst().GetArmUnitData(attack.m_ATKArmUnitType);
    const Ptr<ArmAttackData> blow = unit ? DM::Inst().GetArmAttackData(unit->m_AttackType) : nullptr;
    return blow ? blow->AttackTypeName() : DisplayText(BattleLogHeroNormalAtk);
}

class BTLogItemUI : public RecyclerRow<LogLine>
{
    void SetUIData() override
    {
        const View view = Node();
        for (const char* part : {"Striker", "Blow", "Anchor_M"})
            view.Show(part, m_Data->hit);
        view.Show("Section", !m_Data->hit);
        m_BGSprite->SetEnabled(!m_Data->hit);
        if (!m_Data->hit)
            return ShowHeading(view.At("Section"));
        ShowStriker(view.At("Striker"));
        view.SetText("Blow", BlowOf(*m_Data->turn));
        ShowTarget(view.At("Anchor_M"));
    }

    const TurnAttackData& Attack() const { return *m_Data->turn->m_TurnAttackData; }

    void ShowHeading(View view) const
    {
        const BattleSide& side = m_Data->log->Side(Attack().m_AttackFlag);
        const LocalStringManager& texts = LocalStringMgr();
        view.Show("Face", side.m_MasterHeroID >= 0);
        ShowHeroFace(*view.Get<Sprite>("Face"), side.m_MasterHeroID);
        view.SetSprite("IconSprite", SNConst::GetArmMarkSpriteName(Attack().m_SectionType));
        view.Get<Label>("DescLabel")->SetWidth(int(m_StretchXWidth - BESIDE_THE_HEADING));
        view.SetText("DescLabel", texts.GetMessageString(BattleLogSectionTitle, CommanderName(side)) + " " +
                                      texts.GetMessageString(BattleLogSectionMessage,
                                                             StringUtil::GetArmSectionName(Attack().m_SectionType)));
    }

    void ShowStriker(View view) const
    {
        const bool isHero = Attack().m_ATKHeroID != -1;
        const std::string name = ShowFighter(*view.Get<Sprite>("Face"), m_Data->log->Side(Attack().m_AttackFlag),
                                             Attack().m_ATKHeroID, Attack().m_ATKArmUnitType);
        const Ptr<WeaponData> weapon =
            m_Data->weapon == GLEnum::WeaponType::None ? nullptr : DM::Inst().GetWeaponData(m_Data->weapon);
        view.Show("", m_Data->hit == m_Data->turn->m_TurnAttackTargetList.data());
        view.SetText("NameLabel", isHero ? Words(BattleLogHeroName, name) : name);
        view.Show("SkillSprite", isHero);
        view.SetSprite("WeaponSprite", weapon ? weapon->m_ProfileSpriteName : "");
    }

    void ShowTarget(View view) const
    {
        const TurnAttackTargetData& hit = *m_Data->hit;
        const std::string name = ShowFighter(*view.Get<Sprite>("Face"), m_Data->log->Side(!Attack().m_AttackFlag),
                                             hit.m_ATKTGHeroID, hit.m_ATKTGUnitType);
        const auto message = hit.IsHero()   ? BattleLogAttackHeroMessage
                             : hit.IsWall() ? BattleLogAttackGateMessage
                                            : BattleLogAttackMessage;
        const int64_t lost = message == BattleLogAttackMessage ? hit.m_ATKTGKilledCount : hit.m_ATKTGReducedHitPoint;
        view.SetText("TGLabel", Words(message, name, StringUtil::GetCountString(MOST_LOSSES, lost)));
    }
};

void ShowCounts(View table, const BattleBoardData& board)
{
    table.Repeat(
        "Section", SECTIONS.size(), {0, -SECTION_STEP},
        [&](View row, size_t index)
        {
            const ArmSectionType section = SECTIONS[index];
            row.SetSprite("Mark", SNConst::GetArmMarkSpriteName(section));
            row.SetText("TitleLabel", StringUtil::GetArmSectionName(section));
            row.SetText("LeftCount", StringUtil::GetCountString(MOST_UNITS, board.m_AttackArmData.Get(section)));
            row.SetText("RightCount", StringUtil::GetCountString(MOST_UNITS, board.m_DefenceArmData.Get(section)));
        });
}
} // namespace

class BattleLogLinesUI : public RecyclerView
{
public:
    void Show(const MutablePtr<BattleLogInfoData>& log, const BattleLogData& entry)
    {
        const Ref<SceneObject> panel = Node().Get<CommonListUI>()->ItemPanel();
        SetRecyclerView<BTLogItemUI>(panel, panel->Find("LogItem"), LinesOf(log, entry), {}, false);
    }

private:
    void ShowEmptyMessageUI(bool isEmpty) override { Node().Get<CommonListUI>()->ShowEmptyMessage(isEmpty, ""); }
};

void BattleLogPopup::InitScripts()
{
    const View view = Contents();
    m_Lines = view["ListUI"]->Add<BattleLogLinesUI>();
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = HANDLER(ShowPage);
    m_Pager->m_AtFirstPage = BattleLogNoMorePrevInfo;
    m_Pager->m_AtLastPage = BattleLogNoMoreNextInfo;

    const BattleLogInfoData& log = *m_BattleLogInfoData;
    ShowWeatherAndTerrain(view, log);
    for (const int side : BATTLE_SIDES)
    {
        const View commander = view.At(OfSide(side, "Commander"));
        commander.SetText("NameLabel", CommanderName(log.Side(side)));
        ShowHeroFace(*commander.Get<Sprite>("ProfileSprite"), log.Side(side).m_MasterHeroID);
    }
    for (const Ref<SceneObject>& hero : PlaceHeroes(view, log))
        hero->SetActive(true);
    MainFramePopupBase::InitScripts();
}

void BattleLogPopup::SetCommonFrameUIData()
{
    SetActiveTip(false);
    ShowPage(0);
}

void BattleLogPopup::ShowPage(int64_t page)
{
    const BattleLogInfoData& log = *m_BattleLogInfoData;
    if (page >= std::ssize(log.m_BattleLogList))
        return;
    m_Pager->Arrived(page, std::ssize(log.m_BattleLogList), 1);
    m_CommonFrameUI->SetTitle(Words(BattleLogRound, page + 1));
    m_Lines->Show(m_BattleLogInfoData, log.m_BattleLogList[size_t(page)]);

    const View view = Contents();
    ShowStrategyLines(view, log.StrategiesOf(log.m_BattleLogList[size_t(page)]));
    if (const Ptr<BattleBoardData> before = log.m_BattleBoardDataDict.Get(int(page)))
    {
        ShowCounts(view.At("InfoUI"), *before);
        view.Show("WallSprite", log.IsSiege() && before->m_WallHitPoint > 0);
    }
}

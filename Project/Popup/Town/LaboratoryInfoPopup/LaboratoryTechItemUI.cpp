#include "Project/Popup/Town/LaboratoryInfoPopup/LaboratoryTechItemUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Social/ISocialManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Common/TimedTaskUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/BuffInfoPopup/BuffInfoPopup.h"

#include <cmath>

using GLEnum::BuffInfoType;
using enum Message;

namespace
{
// Returns which figures BuffInfoPopup shows for a technology. The effects are checked in groups, and the first group
// that contains one of the technology's effects decides.
BuffInfoType InfoTypeOf(const TechnologyData& tech)
{
    using enum GLEnum::BuffEffectType;
    const auto hasAny = [&](std::initializer_list<GLEnum::BuffEffectType> types)
    { return std::ranges::any_of(types, [&](auto type) { return tech.GetEffectData(type) != 0; }); };

    if (hasAny({MakeResGoldPerHour, MakeResFoodPerHour, MakeResWoodPerHour, MakeResIronPerHour, MakeResAllPerHour,
                IncreasingResGold, IncreasingResFood, IncreasingResWood, IncreasingResIron, IncreasingResAll,
                ReducingResearchTime, ReducingBuildingTime, MakeTradeGoodsPerDay, IncreasingTradeGoods,
                ReducingDrillTime}))
        return BuffInfoType::DomesticBuff;
    if (hasAny({IncreasingHitPoint, PlusHitPoint, IncreasingATKPoint, PlusATKPoint, IncreasingArmorPoint,
                PlusArmorPoint, IncreasingLArmorPoint, PlusLArmorPoint, IncreasingHArmorPoint, PlusHArmorPoint,
                IncreasingMArmorPoint, PlusMArmorPoint, IncreasingMovingPoint, PlusMovingPoint, IncreasingConvoyPoint,
                PlusConvoyPoint, ReducingBattleReqFood, PlusBattleReqFood}))
        return BuffInfoType::ArmUnitBuff;
    if (hasAny({SettlementMaxCount, ResourceVilMaxCount, TerritoryHeroMaxCount, PlusCreateCorpsPoint,
                PlusArmUnitDrillResIncRate, ResSecretStorageCount, ResSecretRate, TradeSecretStorageCount}))
        return BuffInfoType::DomesticSubBuff;
    return BuffInfoType::EtcBuff;
}
} // namespace

DisplayText TechEffectText(const TechnologyData& tech, int level)
{
    if (level == 0)
        return NotStartResearch;
    const std::string text = tech.GetEffectDescData(level);
    return text.empty() ? DisplayText(Caption::NullTextMark) : text;
}

void LaboratoryTechItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    view.Get<PopupCommonTechProfileUI>("ProfileUI")->OpenProfileOnTap();
    view.Get<TimedTaskUI>("UnderConstUI")->m_OnEnd = HANDLER(SetUIData);
    view.On(ButtonTrigger::OnClick, "Research", HANDLER(OnResearchBtnClick));
    view.OnTap("Lack", HANDLER(OnLackBtnClick));
    view.On(ButtonTrigger::OnClick, "BGSprite", HANDLER(OnBGSprteBtnClick));
}

int LaboratoryTechItemUI::Level() const
{
    return m_TerritoryData->GetTechnologyLevel(m_Data->m_TechnologyType);
}

int64_t LaboratoryTechItemUI::ReqTime() const
{
    return ToLong(std::ceil(m_TerritoryData->ResearchTimeEffectValue(double(m_Data->GetReqTime(Level() + 1)))));
}

void LaboratoryTechItemUI::SetUIData()
{
    const View view = Node();
    const int level = Level();
    const Ptr<TechResearchData> research = m_TerritoryData->GetResearchData(m_Data->m_TechnologyType);
    const bool isBusy = view.Get<TimedTaskUI>("UnderConstUI")->SetData(research, TechEffectText(*m_Data, level));
    const bool hasNext = level < m_Data->m_MaxLevel;

    view.Get<PopupCommonTechProfileUI>("ProfileUI")->SetData(m_Data);
    m_BGSprite->SetSpriteName(isBusy ? "Row_Busy" : "Row");
    view.Show("ProfileUI/NameLabel", !isBusy);
    view.Show("NextUI", !isBusy && hasNext);
    view.Show("CompleteUI", !isBusy && !hasNext);
    if (isBusy)
        view.SetText("UnderConstUI/TitleLabel", research->GetTaskDescriptionWithTitle());
    else if (hasNext)
        SetCanResearchData(level);
    else
        view.SetText("CompleteUI/InfoLabel", TechEffectText(*m_Data, level));
}

void LaboratoryTechItemUI::SetCanResearchData(int level)
{
    const View view = View(Node()).At("NextUI");
    view.SetText("NowLabel", TechEffectText(*m_Data, level));
    view.SetText("AfterLabel", TechEffectText(*m_Data, level + 1));
    view.SetText("TimeLabel", StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(ReqTime())));
    view.Get<CostRowUI>("ResourceUI")->SetData(CostsOf(*m_Data, level + 1));

    const NextLevelCheck check = m_TerritoryData->CheckCanResearchNextLevel(*m_Data);
    view.Show("Research", check.CanBegin());
    view.Show("LockSprite", DM::Inst().GetTechnologyInactvie(m_Data->m_TechnologyType));
    view.Show("Lack", !check.CanBegin());
    view.Show("LackLabel", !check.canCondition);
}

// ---- Starting research

void LaboratoryTechItemUI::OnResearchBtnClick()
{
    GL& gl = GL::Inst();
    const int type = m_Data->m_TechnologyType;
    if (DM::Inst().GetTechnologyInactvie(type))
        gl.ShowAlertPopup(ResearchInactiveTitle, ResearchInactiveMesssage);
    else if (!m_TerritoryData->CheckTechResearchingLineCount(false))
        gl.ShowExceedLineCountConfirmPopup(ExceedResearchLineConfirmTitle, ExceedResearchLineConfirmMessage);
    else if (!m_TerritoryData->CheckCanResearchNextLevel(*m_Data).canResource)
        gl.ShowAlertPopup(LackResourcesTitle, LackResourcesMessage);
    else if (TimeManager::IsTimeOverOneMonth(ReqTime()))
        gl.ShowOverOneMonthConfirmPopup(m_Data->Name(), OnYes({this, [this, type] { StartResearch(type); }}));
    else
        StartResearch(type);
}

void LaboratoryTechItemUI::StartResearch(int techType)
{
    using Result = StartTechResearchCBData;
    GL::Inst().SetEffectPosition(View(Node())["Research"]->WorldPosition());
    const auto started = [](const Result& result)
    {
        EffectMgr().ShowCommonEffectAtEffectPosition(GLEnum::CommmonPopupEffectType::Research);
        SocialMgr().IncreaseMulti(result.KingdomSettleMaxCount);
        if (Config().VoiceEffectOn())
            SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::OneShot, GLEnum::TerritorySceneSound::EFM_Research_01);
    };
    const auto startedElsewhere = [](const Result& result)
    {
        SocialMgr().IncreaseMulti(result.KingdomSettleMaxCount);
        GL::Inst().ShowAlertPopup(AlreadyExistedTitle, AlreadyExistedMessage);
    };
    HttpNetMgr().StartTechResearch(
        techType, Reply(&Result::ResearchResCode)
                      .Then(started)
                      .Alert(Result::RESEARCH_FAIL_RESCOUNT, LackResourcesTitle, LackResourcesMessage)
                      .Alert(Result::RESEARCH_FAIL_CONDITION, LackConditionsTitle, LackConditionsMessage)
                      .Alert(Result::RESEARCH_FAIL_LIMITCOUNT, ExceedResearchLineTitle, ExceedResearchLineMessage)
                      .On(Result::RESEARCH_FAIL_ALREADY, startedElsewhere)
                      .Alert(Result::RESEARCH_FAIL_MAXLEVEL, ExceedMaxLevelTitle, ExceedMaxLevelMessage));
}

// ---- Showing what research requires and what it improves

void LaboratoryTechItemUI::OnLackBtnClick()
{
    const NextLevelCheck check = m_TerritoryData->CheckCanResearchNextLevel(*m_Data);
    if (!check.canCondition)
        View(Node()).Get<PopupCommonTechProfileUI>("ProfileUI")->ShowProfilePopup();
    else if (!check.canElement)
        GL::Inst().ShowLackElementPopup();
    else if (!check.canResource)
        GL::Inst().ShowLackResourceConfirmPopup();
    else
        SetUIData(); // the stock has grown enough meanwhile
}

void LaboratoryTechItemUI::OnBGSprteBtnClick()
{
    const int level = m_TerritoryData->GetActualTechnologyLevel(m_Data->m_TechnologyType);
    if (level >= m_Data->m_MaxLevel)
        return;
    PlayButtonSound();
    BuffInfoPopup& popup = *PopupMgr().ShowPopup<BuffInfoPopup>();
    popup.m_TechData = m_Data;
    popup.m_CurTechLevel = level;
    popup.m_BuffInfoType = InfoTypeOf(*m_Data);
    if (popup.m_BuffInfoType == BuffInfoType::ArmUnitBuff)
        popup.m_ArmUnitTechBuffData = m_TerritoryData->GetTechArmSectionEffect(*m_Data, level);
}

#include "Project/Popup/Common/Buildings/HeroPosts.h"

#include "Engine/Core/Text.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace HeroPosts
{
namespace
{
std::vector<Figure> Yields(const TerritoryHeroData& hero, bool asGaps)
{
    using Lord = TerritoryHeroData;
    using Value = double (Lord::*)() const;
    const auto figure = [&](Caption title, Value own, Value gap) {
        return Figure{title, (hero.*(asGaps ? gap : own))(), asGaps};
    };

    return {figure(Caption::CastleResGold, &Lord::LordGoldCountPerHour, &Lord::GapLordGoldCountPerHour),
            figure(Caption::CastleResFood, &Lord::LordFoodCountPerHour, &Lord::GapLordFoodCountPerHour),
            figure(Caption::CastleResWood, &Lord::LordWoodCountPerHour, &Lord::GapLordWoodCountPerHour),
            figure(Caption::CastleResIron, &Lord::LordIronCountPerHour, &Lord::GapLordIronCountPerHour),
            figure(Caption::CastleResTrade, &Lord::LordGoodsCountPerDay, &Lord::GapLordGoodsCountPerDay),
            {Caption::CastleResEtc, double(hero.LordResourceSkillCount())}};
}

std::vector<Figure> Arms(const TerritoryHeroData& hero, bool asGaps)
{
    using enum GLEnum::ArmSectionType;
    const auto figure = [&](Caption title, GLEnum::ArmSectionType section)
    {
        return asGaps ? Figure{title, hero.GetGapArmSectionAtkArmorTotalPointWithBaseUnit(section), true}
                      : Figure{title, double(hero.GetArmSectionAtkArmorTotalPoint(section))};
    };
    return {
        figure(Caption::CastleMilInfantry, Infantry),   figure(Caption::CastleMilCavalry, Cavalry),
        figure(Caption::CastleMilWizardry, Wizardry),   figure(Caption::CastleMilArchery, Archery),
        figure(Caption::CastleMilSiegeUnit, SiegeUnit), figure(Caption::CastleMilSpecialForces, SpecialForces),
        figure(Caption::CastleMilTransport, Transport), {Caption::CastleMilEtc, double(hero.LordMilitarySkillCount())}};
}

template <class Result>
Reply<Result> PostingReply(Handler<> onDone)
{
    return Reply(&Result::DeployResCode)
        .Then([onDone] { onDone.CallIfAlive(); })
        .Alert(Result::DEPLOY_FAIL_INVALIDHERO, InvalidTargetTitle, HeroCorpsErrorInvalidHero)
        .Alert(Result::DEPLOY_FAIL_UNABLEHERO, InvalidTargetTitle, CantLordOrDeployedHeroMessage)
        .Alert(Result::DEPLOY_FAIL_CORPSHERO, InvalidTargetTitle, CorpsHeroUnableMessage);
}
} // namespace

std::vector<Figure> LordFigures(const TerritoryHeroData& hero, bool isMilitary, bool asGaps)
{
    return isMilitary ? Arms(hero, asGaps) : Yields(hero, asGaps);
}

DisplayText EffectsOf(const TerritoryHeroData& hero, const BuildingData& building)
{
    std::vector<std::string> effects = building.BuildHeroSkillDescList(&hero);
    if (std::string byStats = building.BuildBuff(hero); !byStats.empty())
        effects.insert(effects.begin(), std::move(byStats));
    return effects.empty() ? DisplayText(NoEffectDeployHeroMsg) : Text::Join(effects, "\n");
}

void Deploy(const BuildingData& building, int64_t hiredID, Handler<> onDone)
{
    using Result = HeroBuildingDeployCBData;
    if (const Ptr<TerritoryLandData> land = CurrTerritory()->GetLandData(building.m_BuildingType))
        HttpNetMgr().HeroBuildingDeploy(land->m_LandIndex, hiredID,
                                        PostingReply<Result>(onDone).Invalid({Result::DEPLOY_FAIL_INVALID}));
}

void DeployPatrol(const std::vector<int64_t>& hiredIDs, Handler<> onDone, Handler<> onFailed)
{
    using Result = HeroPatrolDeployCBData;
    HttpNetMgr().HeroPatrolDeploy(
        !hiredIDs.empty(), hiredIDs,
        PostingReply<Result>(onDone)
            .Alert(Result::DEPLOY_FAIL_MAXHERO, InvalidTargetTitle, Words(HeroPatrolMax, Tuning().m_PatrolHeroMaxCount))
            .Failed(std::move(onFailed)));
}

void OfferRelease(const Ptr<BuildingData>& building, Handler<> onDone)
{
    Confirm(HeroReleaseBuildingTitle, HeroReleaseBuildingMessage, [=] { Deploy(*building, -1, onDone); });
}
} // namespace HeroPosts

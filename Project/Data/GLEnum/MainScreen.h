#pragma once

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(MainButtonType, None = -1, Territory, Kingdom, World, Building, Hero, Military, Trade, Shop, Option, Guild,
    Quick, Ranking, Dized, Collection, Count);
NAMED_ENUM(PopButtonType, None = -1, Normal, IconButton);
NAMED_ENUM(EffectType, None = -1, MapCloudEffect, MapRealCloudEffect, MapBirdEffect, CommonRewardEffect,
    InstantMessageEffect, ShineEffect, BackShineEffect, CommonPopupEffect, ExploreEffect, GoldEffect, Count);
NAMED_ENUM(CommmonPopupEffectType, None = -1, HeroExplore, Build, Research, UnitDrill);
NAMED_ENUM(ButtonColorType, None = -1, Yellow, Orange, Red);
NAMED_ENUM(SignalLightType, None = -1, Green, Orange, Red, Count);
NAMED_ENUM(ManageBoardType, None = -1, Common, Event, CRM);
NAMED_ENUM(QuickTaskType, None = -1, Build, Tech, ArmUnit);
NAMED_ENUM(GameOptionType, None = -1, Game, Profile, MenuMng, Customer, Count);
NAMED_ENUM(BuffInfoType, None, DomesticBuff, ArmUnitBuff, DomesticSubBuff, EtcBuff);
NAMED_ENUM(PopupIconType, None = -1, Admin, Authority, BuildingManagement, Contribution, DiplomaticManagement, Donate,
    Guild, Dismantling, Master, MasterMandate, MemberManager, NameChange, Withdrawal, HRManagement, Invite, JoinReq,
    Info, Bankruptcy, AuthorityResign, MarkChange, Alliance, Armistice, CancelPeace, DemandPeace, Dependency,
    DiplomacyHistory, Independence, RenounceAnAlliance, War, Ranking, Action, DiplomacyMaster, Timer, Date, TradeGold,
    Appoint, Dia, CashDia, VIP, BlockUser, FamilyAction, Up, Down, Stay, Hero, Reputation, GuildDonate, LordName, Point,
    FamilyReputation, TakenShrine, Research, AbleVil, AbleTerr, VilNotice, Terrname, KingdomAddr, TerrContribution,
    CastleDef, TerriReadyHero, TerriReadyArmy, ArmMarkInfantry, ArmMarkArchery, ArmMarkCavalry, ArmMarkWizardry,
    ArmMarkSiegeUnit, ArmMarkSpecialForces, ArmMarkTransport, Change, Water, Fire, Light, Wind, Earth);
} // namespace GLEnum
// clang-format on

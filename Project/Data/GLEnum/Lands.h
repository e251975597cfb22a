#pragma once
// Enumerations for holdings, lands, kingdoms and army bases.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(TerritoryLandIndex, None = -1, Land00, Land01, Land02, Land03, Land04, Land05, Land06, Land07, Land08,
    Land09, Land10, Land11, Count);
NAMED_ENUM(TerritoryLandIndexType, None = -1, _00_Grassland, _01_Hill, _02_Forest, _03_Grassland, _04_Grassland,
    _05_Grassland, _06_Grassland, _07_Grassland, _08_Grassland, _09_Grassland, _10_Ricefield, _11_Grassland);
NAMED_ENUM(TerritoryLandType, None = -1, Grassland, Forest, Ricefield, Hill, All, Count);
NAMED_ENUM(KingdomType, None = -1, Beginner, Real);
NAMED_ENUM(KingdomLandIndex, None = -1, Land00, Land01, Land02, Land03, Land04, Land05, Land06, Land07, Land08, Land09,
    Land10, Land11, Land12, Land13, Land14, Land15, Land16, Land17, Land18, Land19, Land20, Land21, Land22, Land23,
    Land24, Land25, Land26, Land27, Land28, Land29, Land30, Land31, Land32, Land33, Land34, Land35, Land36, Land37,
    Land38, Land39, Land40, Count, Land100 = 100, Land101);
NAMED_ENUM(KingdomLandType, None = -1, Territory, Shrine, Crack, MarketVil, MineVil, LoggingVil, TradingVil, FarmVil,
    Exploration, Training, ResVilAbandon, MilitaryGarrison, Hell, BigCrack, TradingVil2, AbandonTerritory,
    ArmyBaseCapital = 100, ArmyBaseStronghold, ArmyBaseLand);
NAMED_ENUM(KingdomLandGroup, All = -1, Territory, Shrine, ResVillage, AbandonTerr);
NAMED_ENUM(KingdomLandHoldingType, None = -1, Empty, Mine, Other, Curr, Count);
NAMED_ENUM(KingdomLandState, None = -1, Normal, Abnormal);
NAMED_ENUM(KingdomActionType, None = -1, Attack, Scouting, Convoy, Moving, Settlement, Dispatch, Visit, Trade,
    Recruiting, Harvest, QuickSlot, Exploration, Training, ResVilAbandon, TerritoryAbandon, DispatchBack,
    CallHellArmUnit, Capture, TotalExploration, LostBase, Intercept, ReAttack, Count, BaseAttack = 30, BaseScouting,
    BaseConvoy, BaseMoving, BaseReturn, BaseLordChange, BaseAbandon, BaseSelect = 100);
NAMED_ENUM(KingdomActionFlag, None = -1, Incoming, Outgoing);
NAMED_ENUM(KingdomInactiveFlag, Active, InActive);
NAMED_ENUM(DiplomacyType, None = -1, TradeList, TradePromo, Family, Community, Count);
NAMED_ENUM(FamilyType, None = -1, FamilyList, FamilyRegister, Count);
NAMED_ENUM(FamilyRegType, None = -1, FamilyReg, Count);
NAMED_ENUM(FamilyState, None = -1, Wait, Family);
NAMED_ENUM(ExplorationStatus, Ready, Exploring, Compelte = 10, Clear = 99);
NAMED_ENUM(UserSymbolType, Mark, Flag);
NAMED_ENUM(BuildState, None, Enable, Doing, Unable);
NAMED_ENUM(DeployState, None, Enable, Setted);
NAMED_ENUM(ArmyBaseLandHoldingType, None = -1, Empty, OtherGuild, MyGuild, IsSelected);
NAMED_ENUM(ArmyBaseManageType, Notice, Tax);
} // namespace GLEnum
// clang-format on

#include "Project/Popup/Mail/ReportLook.h"

#include "Project/Global/Managers/LocalString/Words.h"

namespace
{
using enum Caption;
using Image = GLEnum::MessageImageType;
using Result = GLEnum::BattleResultType;

constexpr Caption LOOT = MsgTypeInfoPlunderResource, GAINED = MsgTypeInfoGetResource, HELD = MsgTypeInfoResource,
                  RESULT = MsgTypeInfoBattleResult;
constexpr ReportLook REPORTS[] = {
    {Image::BattleDraw, MsgTypeBattleDraw, LOOT, RESULT, Result::Draw},
    {Image::BattleWin, MsgTypeBattleWin, LOOT, RESULT, Result::Win},
    {Image::BattleLose, MsgTypeBattleLose, LOOT, RESULT, Result::Lose},
    {Image::BattleGreatWin, MsgTypeBattleGreatWin, LOOT, RESULT, Result::GreatWin},
    {Image::BattleTacticalWin, MsgTypeBattleTacticalWin, LOOT, RESULT, Result::TacticalWin},
    {Image::BattleTacticalLose, MsgTypeBattleTacticalLose, LOOT, RESULT, Result::TacticalLose},
    {Image::BattleDisgracefulLose, MsgTypeBattleDisgracefulLose, LOOT, RESULT, Result::DisgracefulLose},
    {Image::Resource, MsgTypeResource, GAINED, RESULT},
    {Image::ArmTake, MsgTypeArmUnitTake, GAINED, MsgTypeInfoGetArmUnit},
    {Image::Relaxation, MsgTypeRelaxation, GAINED, RESULT},
    {Image::Reputation, MsgTypeReputation, GAINED, MsgTypeInfoGetArmUnit},
    {Image::ExplorerFail, MsgTypeExplorerFail, GAINED, RESULT},
    {Image::ArmLost, MsgTypeArmUnitLost, GAINED, MsgTypeInfoLostArmUnit},
    {Image::Trade, MsgTypeTrade, GAINED, RESULT},
    {Image::Convoy, MsgTypeConvoy, MsgTypeInfoTradeResource, RESULT},
    {Image::Moving, MsgTypeMoving, MsgTypeInfoMovingResource, MsgTypeInfoMovingArmUnit},
    {Image::SettlementSuccess, MsgTypeSettleSuccess, MsgTypeInfoMovingResource, MsgTypeInfoMovingArmUnit},
    {Image::SettlementFail, MsgTypeSettleFail, MsgTypeInfoMovingResource, MsgTypeInfoMovingArmUnit},
    {Image::CrackDestroyed, MsgTypeCrackDestroyed, HELD, RESULT},
    {Image::ScoutingFail, MsgTypeScoutingFail, HELD, MsgTypeInfoArmUnit},
    {Image::ScoutingSuccessMore, MsgTypeScoutingSuccess, HELD, MsgTypeInfoArmUnit},
    {Image::ScoutingSuccessNormal, MsgTypeScoutingSuccess, HELD, MsgTypeInfoArmUnit},
    {Image::ScoutingSuccessGreat, MsgTypeScoutingSuccess, HELD, MsgTypeInfoArmUnit},
    {Image::ScoutingSuccessPerfect, MsgTypeScoutingSuccess, HELD, MsgTypeInfoArmUnit},
    {Image::Dispatch, MsgTypeDispatch, HELD, MsgTypeInfoDispatchArmUnit},
    {Image::AllExplore, MsgTypeAllExplore, GAINED, RESULT},
    {Image::ShrineExploreResult, MsgTypeShrineExploreResult, GAINED, RESULT},
    {Image::TerritoryReport, MsgTypeTerritoryReport},
    {Image::DailyReward, MsgTypeDailyReward},
};

template <class Key>
const ReportLook* Find(Key ReportLook::*field, Key key)
{
    const auto found = std::ranges::find(REPORTS, key, field);
    return key == Key::None || found == std::end(REPORTS) ? nullptr : found;
}
} // namespace

const ReportLook* ReportLook::Of(Image image)
{
    return Find(&ReportLook::image, image);
}

const ReportLook* ReportLook::Of(Result result)
{
    return Find(&ReportLook::battle, result);
}

bool IsDefeat(Result result)
{
    return result == Result::Lose || result == Result::TacticalLose || result == Result::DisgracefulLose;
}

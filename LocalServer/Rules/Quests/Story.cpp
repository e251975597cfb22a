// Playing a story. Its event scenes are played in order, each once. In some of them the player enters a name, chooses a
// flag or gets a reward.
#include "LocalServer/Acts/Story.h"

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Values.h"
#include "Project/Network/Http/Protocol/Quests.h"

namespace LocalServer
{
namespace
{
// The scene that the request names, if it is the next one in the story of any of the lord's missions; otherwise null.
const SceneRow* DueScene(const Turn& turn)
{
    const QuestLog& log = RenewQuests(turn);
    for (const auto& [id, mission] : log.Missions)
        if (const SceneRow* scene = NextEventScene(turn.book, log, mission);
            scene && scene->SceneID == turn.request.GetInt("SceneID"))
            return scene;
    return nullptr;
}

bool IsDue(const Turn& turn, VNSceneMode mode)
{
    const SceneRow* scene = DueScene(turn);
    return scene && scene->SM == mode;
}

void LogScene(Turn& turn)
{
    using Result = VisualNovelSceneLogCBData;
    QuestLog& log = RenewQuests(turn);
    const bool isLogged = log.Scenes.contains(turn.request.GetInt("SceneID"));
    if (!isLogged)
    {
        const SceneRow* scene = DueScene(turn);
        const int branchID = turn.request.GetInt("BranchNodeID");
        if (!scene || (scene->SM != VNSceneMode::Finish && !scene->Branch(branchID)))
            throw BadRequest("the story is not there");
        log.Scenes[scene->SceneID] = {scene->SM, branchID, turn.now};
        for (const SceneRewardRow& reward : scene->RL)
            Grant(turn, Reward{reward.RT, reward.RC, reward.TG, reward.RTG});
    }
    Write(turn.reply, {{"SceneLogResCode", isLogged ? Result::SCENE_LOG_FAIL_EXIST : Result::SCENE_LOG_SUCCESS},
                       {"HiredLogID", isLogged ? NONE : turn.NewID()}});
    WriteBoosts(turn.reply, turn);
}

VNChangeNickNameCBData::Code NameLord(const Turn& turn)
{
    using Result = VNChangeNickNameCBData;
    const std::string name = turn.request.GetString("NickName");
    if (!IsDue(turn, VNSceneMode::InputPlayerName))
        return Result::CHANGE_FAIL_INVALIDVN;
    if (!IsFitName(turn.book, name, "NickName"))
        return Result::CHANGE_FAIL_INVALIDDATA;
    if (const Lord* namesake = LordNamed(turn, name); namesake && namesake != &turn.lord)
        return Result::CHANGE_FAIL_ALREADYEXIST;
    Rename(turn, name);
    return Result::CHANGE_SUCCESS;
}

VNChangeTerrNameCBData::Code NameTown(const Turn& turn)
{
    using Result = VNChangeTerrNameCBData;
    const std::string name = turn.request.GetString("TerritoryName");
    if (!IsDue(turn, VNSceneMode::InputTerritoryName))
        return Result::CHANGE_FAIL_INVALIDVN;
    if (!IsFitName(turn.book, name, "TerrName"))
        return Result::CHANGE_FAIL_INVALIDDATA;
    turn.OwnHolding(turn.lord.PrimaryID)->NameValue = Quoted(name);
    return Result::CHANGE_SUCCESS;
}

VNChangeUserSymbolCBData::Code ChooseFlag(const Turn& turn)
{
    using Result = VNChangeUserSymbolCBData;
    const Symbol symbol = FromJson<Symbol>(turn.request);
    if (!IsDue(turn, VNSceneMode::InputUserSymbol))
        return Result::CHANGE_FAIL_INVALIDVN;
    if (!IsFitSymbol(turn.book, symbol))
        return Result::CHANGE_FAIL_INVALIDDATA;
    turn.lord.Symbol = symbol;
    return Result::CHANGE_SUCCESS;
}

const Rules RULES = {
    {VN_SCENE_LOG, LogScene},
    {VN_CHANGE_NICKNAME, [](Turn& turn) { turn.reply["ChangeResCode"] = NameLord(turn); }},
    {VN_CHANGE_TERRNAME, [](Turn& turn) { turn.reply["ChangeResCode"] = NameTown(turn); }},
    {VN_CHANGE_KINGDOMFLAG, [](Turn& turn) { turn.reply["ChangeResCode"] = ChooseFlag(turn); }},
};
} // namespace
} // namespace LocalServer

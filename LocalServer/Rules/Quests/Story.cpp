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
    Write(turn.reply, {{"SceneLogResCode", int(isLogged)}, {"HiredLogID", isLogged ? NONE : turn.NewID()}});
    WriteBoosts(turn.reply, turn);
}

int NameLord(const Turn& turn)
{
    constexpr int TAKEN = 1, INVALID = 2, NOT_NOW = 3;
    const std::string name = turn.request.GetString("NickName");
    if (!IsDue(turn, VNSceneMode::InputPlayerName))
        return NOT_NOW;
    if (!IsFitName(turn.book, name, "NickName"))
        return INVALID;
    if (const Lord* namesake = LordNamed(turn, name); namesake && namesake != &turn.lord)
        return TAKEN;
    Rename(turn, name);
    return 0;
}

int NameTown(const Turn& turn)
{
    constexpr int INVALID = 1, NOT_NOW = 2;
    const std::string name = turn.request.GetString("TerritoryName");
    if (!IsDue(turn, VNSceneMode::InputTerritoryName))
        return NOT_NOW;
    if (!IsFitName(turn.book, name, "TerrName"))
        return INVALID;
    turn.OwnHolding(turn.lord.PrimaryID)->NameValue = Quoted(name);
    return 0;
}

int ChooseFlag(const Turn& turn)
{
    constexpr int INVALID = 1, NOT_NOW = 2;
    const Symbol symbol = FromJson<Symbol>(turn.request);
    if (!IsDue(turn, VNSceneMode::InputUserSymbol))
        return NOT_NOW;
    if (!IsFitSymbol(turn.book, symbol))
        return INVALID;
    turn.lord.Symbol = symbol;
    return 0;
}

template <int (*CHANGE)(const Turn&)>
void Answer(Turn& turn)
{
    turn.reply["ChangeResCode"] = CHANGE(turn);
}

const Rules RULES = {{VN_SCENE_LOG, LogScene},
                     {VN_CHANGE_NICKNAME, Answer<NameLord>},
                     {VN_CHANGE_TERRNAME, Answer<NameTown>},
                     {VN_CHANGE_KINGDOMFLAG, Answer<ChooseFlag>}};
} // namespace
} // namespace LocalServer

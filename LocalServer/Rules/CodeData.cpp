// Sends the client the game's tables, such as those of buildings and quests, and the scenes of the stories.

#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Seasons.h"
#include "LocalServer/Rules.h"

namespace LocalServer
{
namespace
{
Json HashList(Call& call)
{
    call.tables.SetSeason(SeasonOf(call.now));
    Json hashes = Json::List();
    for (int id = CodeTables::FIRST; id <= CodeTables::LAST; ++id)
        hashes.Add(Json::Object({{"ProtocolID", id}, {"CodeDataHash", call.tables.Hash(id, call.session->language)}}));
    return Json::Object({{"CodeDataVersion", call.tables.Version()}, {"CodeDataHashList", hashes}});
}

// A client that holds the current version is told to use its own copy.
Json Table(Call& call)
{
    call.tables.SetSeason(SeasonOf(call.now));
    const bool isCurrent = call.request["CodeDataVersion"].AsInt() == call.tables.Version();
    return isCurrent ? Json::Object()
                     : call.tables.SentReply(call.request["ProtocolID"].AsInt(), call.session->language);
}

Json SceneList(Call& call)
{
    return call.tables.Scenes(call.request["VisualNovelID"].AsInt(), call.session->language);
}

const Rules RULES = {
    {CODE_DATA_HASH_LIST, Needs::Session, HashList}, {BUILDING_CODE_DATA, Needs::Session, Table},
    {HEROUNIT_CODE_DATA, Needs::Session, Table},     {ARMUNIT_CODE_DATA, Needs::Session, Table},
    {TECH_CODE_DATA, Needs::Session, Table},         {VISUALNOVEL_CODE_DATA, Needs::Session, Table},
    {QUEST_CODE_DATA, Needs::Session, Table},        {SHOPITEM_CODE_DATA, Needs::Session, Table},
    {BUNDLEINFO_CODE_DATA, Needs::Session, Table},   {MANAGEINFO_CODE_DATA, Needs::Session, Table},
    {VIPINFO_CODE_DATA, Needs::Session, Table},      {GUILD_CODE_DATA, Needs::Session, Table},
    {FORMAT_CODE_DATA, Needs::Session, Table},       {EVENT_CODE_DATA, Needs::Session, Table},
    {VN_SCENE_DATA_LIST, Needs::Lord, SceneList},
};
} // namespace
} // namespace LocalServer

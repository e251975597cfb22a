// The hash list, the tables themselves, and the scenes of the stories.

#include "LocalServer/CodeTables.h"
#include "LocalServer/Rules.h"

namespace LocalServer
{
namespace
{
Json HashList(Call& call)
{
    Json hashes = Json::List();
    for (int id = CodeTables::FIRST; id <= CodeTables::LAST; ++id)
        hashes.Add(Json::Object({{"ProtocolID", id}, {"CodeDataHash", call.tables.Hash(id, call.session->language)}}));
    return Json::Object({{"CodeDataVersion", call.tables.Version()}, {"CodeDataHashList", hashes}});
}

// A client that holds the current version is told to use its own copy.
Json Table(Call& call)
{
    const bool isCurrent = call.request["CodeDataVersion"].AsInt() == call.tables.Version();
    return isCurrent ? Json::Object()
                     : call.tables.SentReply(call.request["ProtocolID"].AsInt(), call.session->language);
}

Json SceneList(Call& call)
{
    return call.tables.Scenes(call.request["VisualNovelID"].AsInt(), call.session->language);
}

const Rules RULES = {
    {1100, Needs::Session, HashList}, {1101, Needs::Session, Table}, {1102, Needs::Session, Table},
    {1103, Needs::Session, Table},    {1104, Needs::Session, Table}, {1105, Needs::Session, Table},
    {1106, Needs::Session, Table},    {1107, Needs::Session, Table}, {1108, Needs::Session, Table},
    {1109, Needs::Session, Table},    {1110, Needs::Session, Table}, {1111, Needs::Session, Table},
    {1112, Needs::Session, Table},    {1113, Needs::Session, Table}, {1651, Needs::Lord, SceneList},
};
} // namespace
} // namespace LocalServer

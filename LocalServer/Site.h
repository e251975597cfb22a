#pragma once

#include "LocalServer/Conditions.h"
#include "LocalServer/Options.h"

namespace LocalServer
{
// The files that are fetched by a plain GET: the configuration with its server list, the servers' descriptions, the
// languages, the notice picture and the asset archives.
class Site
{
public:
    // The path of a game request begins with this and the server's ID.
    static constexpr std::string_view GAME_PATH = "/JadeCrown/game/";

    Site(const Options& options, std::string address, Conditions conditions);

    std::optional<Bytes> Get(std::string_view path) const;

private:
    Json Configuration() const;
    Json ListEntry(const Json& server, int order) const;

    const Options& m_Options;
    std::string m_Address;
    Conditions m_Conditions;
};
} // namespace LocalServer

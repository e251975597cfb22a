#pragma once
// Short functions for the data in DM that most of the code reads. A reply or a sign-out may replace any of these
// objects, so call the function each time instead of keeping a reference.

#include "Engine/Core/Ptr.h"

class ConfigData;
class GuildData;
class ManageInfoData;
class TerritoryData;
class VisualNovelDataMgr;
struct GuildCodeData;
struct KingdomActionData;
struct UserInfoData;

// The signed-in player; an empty record before the sign-in.
const UserInfoData& User();
// The holding that the screens show and change, or null until the first one is loaded.
Ptr<TerritoryData> CurrTerritory();
const KingdomActionData& AllMarches();
const GuildData& Guilds();
const VisualNovelDataMgr& Stories();
const ManageInfoData& Tuning();
const GuildCodeData& GuildTable();
ConfigData& Config();

// Called in each frame on a map. When the time of a task or a march is up, completes it or asks the server for the
// result.
void StepModels();

#pragma once
// These functions return the data that most of the code needs. Don't keep the references that they return, since a
// reply from the server may replace the objects.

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

// Called in every frame while a map is shown. Handles the tasks and marches whose time is up.
void StepModels();

#pragma once
// The short ways to what nearly everybody reads in DM. A reply or a sign-out may replace any of it: ask anew, keep
// none.

#include "Engine/Core/Ptr.h"

class ConfigData;
class GuildData;
class ManageInfoData;
class TerritoryData;
class VisualNovelDataMgr;
struct GuildCodeData;
struct KingdomActionData;
struct UserInfoData;

// A blank lord until somebody has signed in.
const UserInfoData& User();
// The holding that the screens work on; none before the first has been read.
Ptr<TerritoryData> CurrTerritory();
const KingdomActionData& AllMarches();
const GuildData& Guilds();
const VisualNovelDataMgr& Stories();
const ManageInfoData& Tuning();
const GuildCodeData& GuildTable();
ConfigData& Config();

// Each frame on a map: completes what has ended, or asks the server about it.
void StepModels();

#pragma once
// Functions that read a reply in several steps. If the reply is malformed, nothing changes.

#include <functional>

class TerritoryDataExtractor;
struct UserInfoData;

// The steps run more than once, and must change nothing but their arguments.
using ReplySteps = std::function<void(UserInfoData&, const TerritoryDataExtractor&)>;

// Runs the steps on a blank user and a blank holding. Throws if the reply is malformed.
void Rehearse(const ReplySteps& steps);
// Runs the steps on blank records first, then on the real ones.
void ReadWhole(const ReplySteps& steps);

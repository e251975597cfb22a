#pragma once
// For a reply that changes both the lord and the holding: all of it is taken, or nothing.

#include <functional>

class TerritoryDataExtractor;
struct UserInfoData;

// The steps run more than once, and must change nothing but what they are given.
using ReplySteps = std::function<void(UserInfoData&, const TerritoryDataExtractor&)>;

// Plays the steps on a blank lord and a blank holding: it throws when the reply breaks off.
void Rehearse(const ReplySteps& steps);
// That, and then on the real ones.
void ReadWhole(const ReplySteps& steps);

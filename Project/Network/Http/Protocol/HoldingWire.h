#pragma once
// Readers for the replies that change the current holding. Their steps are played whole or not at all, and are written
// as for TerritoryDataExtractor::ReadWhole.

#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Network/Http/ReplyReader.h"

using HoldingSteps = std::function<void(const TerritoryDataExtractor&, const Json&)>;

// For a reply without a result of its own.
inline ReplyReader IntoHolding(HoldingSteps steps)
{
    return [steps](const Json& reply, CommonCBData&)
    { TerritoryDataExtractor::ReadWhole([&](const TerritoryDataExtractor& holding) { steps(holding, reply); }); };
}

#include "Project/Network/Http/Protocol/ReadWhole.h"

#include "Project/Data/DM.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/UserInfoData.h"

void Rehearse(const ReplySteps& steps)
{
    TerritoryDataExtractor::Rehearse([&](const TerritoryDataExtractor& blank) { steps(blank.User(), blank); });
}

void ReadWhole(const ReplySteps& steps)
{
    Rehearse(steps);
    const Edit<UserInfoData> user = DM::Inst().UserInfoData();
    steps(*user, DM::Inst().TerritoryDataExtractor());
}

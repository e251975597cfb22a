#pragma once

#include "Project/Data/GLEnum/Army.h"
#include "Project/Data/GLEnum/Community.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/DisplayText.h"

// The picture of a report, and the texts on it.
struct ReportLook
{
    // Both functions return null if there is no picture for their argument.
    static const ReportLook* Of(GLEnum::MessageImageType image);
    static const ReportLook* Of(GLEnum::BattleResultType result);

    GLEnum::MessageImageType image;
    Caption heading;
    // The titles of the blocks with the counts of resources and of units.
    Caption resources = Caption::MsgTypeInfoGetResource;
    Caption units = Caption::MsgTypeInfoBattleResult;
    GLEnum::BattleResultType battle = GLEnum::BattleResultType::None;
};

bool IsDefeat(GLEnum::BattleResultType result);

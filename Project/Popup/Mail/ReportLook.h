#pragma once

#include "Project/Data/GLEnum/Army.h"
#include "Project/Data/GLEnum/Community.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/DisplayText.h"

// The picture of a report, and the words that stand on it. A replay ends with that of its battle.
struct ReportLook
{
    // None for a mail without a picture, and for no result.
    static const ReportLook* Of(GLEnum::MessageImageType image);
    static const ReportLook* Of(GLEnum::BattleResultType result);

    GLEnum::MessageImageType image;
    Caption heading;
    // The titles of its two blocks of counts.
    Caption resources = Caption::MsgTypeInfoGetResource;
    Caption units = Caption::MsgTypeInfoBattleResult;
    GLEnum::BattleResultType battle = GLEnum::BattleResultType::None;
};

bool IsDefeat(GLEnum::BattleResultType result);

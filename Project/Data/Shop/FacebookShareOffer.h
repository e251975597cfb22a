#pragma once
// An achievement that the player is asked to share.

#include "Project/Data/Manage/ManageInfoData.h"

#include <any>

struct FacebookShareOffer
{
    GLEnum::FacebookShareType m_FBShareType{};
    std::any m_SubData;
    int64_t m_SubLongData = 0;
    Ptr<ManageInfoData::FacebookBoastData> m_FacebookBoastData;
};

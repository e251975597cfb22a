#pragma once
// The records of JSON texts that are handed on as they came. Their fields bear the names of the keys. The other code
// tables are read straight into the records of their models.

#include "Engine/Data/JsonRecord.h"
#include "Project/Data/GLEnum/Application.h"

namespace JStruct
{
// The result fields that every reply has.
struct CommonCBData
{
    int ResCode = 0;
    std::string ResMessage;
    std::string ClientVersion;
    std::string MarketURL;
    int CodeDataVersion = 0;
    GLEnum::CommonState State{};
    std::string StateStartTime;
    int64_t StateDurationTime = 0; // seconds
    JSON_FIELDS(ResCode, ResMessage, ClientVersion, MarketURL, CodeDataVersion, State, StateStartTime,
                StateDurationTime)

    // For the log.
    std::string ToString() const;
};

struct BundleInfoCodeData
{
    struct BundleData
    {
        GLEnum::BundleType BundleType{};
        int BundleVersion = 0;
        int MultiLangFlag = 0;    // from 1 on there is an archive for each language
        float BundleFileSize = 0; // kilobytes
        JSON_FIELDS(BundleType, BundleVersion, MultiLangFlag, BundleFileSize)
    };

    std::vector<BundleData> BundleDataList;
    JSON_FIELDS(BundleDataList)
};

struct FormatCodeData
{
    struct FormatData
    {
        int64_t FID = 0;
        std::string Val;
        JSON_FIELDS(FID, Val)
    };

    std::vector<FormatData> FormatDataList;
    JSON_FIELDS(FormatDataList)
};
} // namespace JStruct

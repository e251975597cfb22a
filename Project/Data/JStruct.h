#pragma once
// Records whose fields have the same names as the JSON keys, so they are filled directly from JSON. Most of the
// server's static tables are read into other records, such as HeroUnitData.

#include "Engine/Data/JsonRecord.h"
#include "Project/Data/GLEnum/Application.h"

namespace JStruct
{
// The result fields of a reply. Every reply has `ResCode`. Most of the others come only with certain errors.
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
        int MultiLangFlag = 0;    // if 1 or more, there is an archive for each language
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

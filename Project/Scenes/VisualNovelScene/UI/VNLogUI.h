#pragma once

#include "Engine/Scene/Component.h"

#include <deque>

struct VNSceneBranchData;
struct VNSceneData;

// The log of what has been said and chosen since the story was opened. It opens scrolled to the newest entry.
class VNLogUI : public Component
{
public:
    static constexpr size_t MAX_LOG_COUNT = 100;

    void AddSceneLog(const VNSceneData& scene);
    void AddBranchSelectLog(const VNSceneBranchData& branch);
    void Show(bool isShown);

private:
    struct VNLogData
    {
        std::string narrator;
        std::string contents;
        bool isChoice = false;
    };

    void Add(VNLogData entry);
    void SetLogListItem();

    std::deque<VNLogData> m_VNLogDataList;
};

#pragma once
// The rows of the story table: stories, their categories, and who speaks in them.

#include "Project/Data/Common/Record.h"

struct VisualNovelData
{
    explicit VisualNovelData(const TableRow& row);

    std::string Description() const { return FormatText(m_DescriptionFmID); }

    int m_ID = 0;
    int m_StartSceneID = 0;
    int64_t m_DescriptionFmID = 0;
    int m_Category = 0; // a bit for each category ID
    int m_Order = 0;
};

struct VisualNovelCategoryData
{
    explicit VisualNovelCategoryData(const TableRow& row);

    std::string CategoryTitle() const { return FormatText(m_CategoryTitleFmID); }
    std::string SubTitle() const { return FormatText(m_SubTitleFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }

    int m_CategoryID = 0;
    int64_t m_CategoryTitleFmID = 0;
    int64_t m_SubTitleFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    bool m_MainQuestFlag = false;
    int m_MissionID = 0; // the main mission from which it is open
};

struct VisualNovelCharData
{
    explicit VisualNovelCharData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }

    int m_ID = 0;
    int64_t m_NameFmID = 0;
    std::string m_AtlasName;
    std::string m_HeadSprite;
    std::string m_BodySprite;
    std::string m_EffectSprite;
    float m_HeadPosX = 0;
    float m_HeadPosY = 0;
    float m_EffectPosX = 0;
    float m_EffectPosY = 0;
};

struct VisualNovelNPCData
{
    explicit VisualNovelNPCData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }

    int m_ID = 0;
    int64_t m_NameFmID = 0;
};

#pragma once
// What a row of the shop shows. The base of the game's own items and of the products of the platform's store.

#include "Project/Data/Common/Record.h"

struct IShopItemData
{
    virtual ~IShopItemData() = default;

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }

    int m_ID = 0;
    int m_VIPPoint = 0;
    double m_PayCount = 0;
    int64_t m_NameFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSprite;

protected:
    explicit IShopItemData(const TableRow& row);
};

#include "Project/Data/Tables/CodeDataExtractor.h"

#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/JStruct.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Tables/CodeTables.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"

void CodeDataExtractor::Extract(CodeTable table, const Json& json, const BundleSource& bundles)
{
    Replace(table, json, bundles);
    m_Loaded.insert(table);
    Announce(table);
}

void CodeDataExtractor::ExtractText(CodeTable table, std::string_view text, const BundleSource& bundles)
{
    const std::optional<Json> json = Json::Parse(text);
    if (!json)
        throw JsonError("the table " + NameOf(table) + " is no JSON");
    Extract(table, *json, bundles);
}

void CodeDataExtractor::Replace(CodeTable table, const Json& json, const BundleSource& bundles)
{
    const TableRow row(json);
    DM& dm = EditDM();
    switch (table)
    {
    case CodeTable::VisualNovel: dm.VNDataMgr().Load(row); break;
    case CodeTable::ManageInfo: dm.m_ManageInfoData = MakePtr<ManageInfoData>(row); break;
    case CodeTable::Guild: dm.m_GuildCodeData = MakePtr<GuildCodeData>(row); break;
    case CodeTable::Event: dm.m_EventData = MakePtr<EventData>(row); break;
    case CodeTable::Format: LocalStringMgr().ExtractFormatData(FromJson<JStruct::FormatCodeData>(json)); break;
    case CodeTable::BundleInfo:
        ResourceMgr().InitResourceInfo(bundles.url, bundles.maxSize, FromJson<JStruct::BundleInfoCodeData>(json));
        break;
    default: dm.m_Tables->Replace(table, row);
    }
}

void CodeDataExtractor::Announce(CodeTable table)
{
    DM& dm = EditDM();
    if (table == CodeTable::Building)
    {
        std::vector<int64_t> tips;
        for (const auto& [type, building] : dm.m_Tables->buildings.m_BuildingDataDict)
            tips.push_back(building->m_TipFmID);
        LocalStringMgr().SetRandomTips(std::move(tips));
    }
    else if (table == CodeTable::ManageInfo)
        dm.ConfigData().NewVersionCheckDays.Set(dm.ManageData()->m_ClientVersionCheckIntervalDay);
    else if (table == CodeTable::ShopItem)
    {
        dm.MakeShopItemHashData();
        if (Build::ClientMarket() != GLEnum::MarketType::None)
            dm.CashItemsLoadedCallBack.Raise();
    }
}

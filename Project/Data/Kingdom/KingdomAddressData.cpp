#include "Project/Data/Kingdom/KingdomAddressData.h"

#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using Address = KingdomAddressData::Address;
using GLEnum::HistoryNameType;

namespace
{
KingdomAddressData Load()
{
    return Config().RecentAddrData().Load<KingdomAddressData>().value_or(KingdomAddressData());
}

void Save(const KingdomAddressData& history)
{
    Config().RecentAddrData().Save(history);
}

Address VisitOf(MapAddress address, const std::string& lordName, HistoryNameType nameType)
{
    Address visit;
    static_cast<MapAddress&>(visit) = address;
    visit.m_LordName = lordName;
    visit.m_VisitTime = TimeMgr().DateShortString(TimeMgr().ServerTime());
    visit.m_NameType = nameType;
    return visit;
}

void SaveAddress(const Address& visit)
{
    KingdomAddressData history = Load();
    std::vector<Address>& list = history.m_AddressList;
    std::erase(list, visit);
    list.push_back(visit);
    while (list.size() > KingdomAddressData::MAX_SAVE_LIST)
        list.erase(list.begin());
    Save(history);
}
} // namespace

std::string Address::LandName() const
{
    if (m_NameType == HistoryNameType::FmIDFormat)
        return FormatText(m_FmID);
    if (m_NameType != HistoryNameType::MessageFormat)
        return m_LandName;
    const std::vector<AnyValue> args(m_MessageStringArgs.begin(), m_MessageStringArgs.end());
    return LocalStringMgr().GetMessageString(m_MessageStringType, std::span(args));
}

std::vector<Ptr<Address>> KingdomAddressData::GetAddressList()
{
    std::vector<Ptr<Address>> list;
    for (const KingdomAddressData history = Load(); const Address& visit : history.m_AddressList)
        list.insert(list.begin(), MakePtr<Address>(visit));
    return list;
}

void KingdomAddressData::SaveWorld(int worldAddress, const std::string& name)
{
    Address visit = VisitOf({worldAddress}, "", HistoryNameType::String);
    visit.m_LandName = name;
    SaveAddress(visit);
}

void KingdomAddressData::SaveKingdom(const KingdomData& kingdom)
{
    const Ptr<KingdomLandData> shrine = kingdom.GetLandDataAtIndex(GLEnum::KingdomLandIndex::Land00);
    Address visit = VisitOf({kingdom.m_WorldAddress, kingdom.m_KingdomAddress}, shrine ? shrine->m_UserNickName : "",
                            HistoryNameType::MessageFormat);
    visit.m_MessageStringType = Message::KingdomAddressFormat;
    visit.m_MessageStringArgs = {std::to_string(kingdom.m_WorldAddress), std::to_string(kingdom.m_KingdomAddress)};
    SaveAddress(visit);
}

void KingdomAddressData::SaveLand(const KingdomLandData& land)
{
    Address visit = VisitOf({land.m_Kingdom.m_WorldAddress, land.m_Kingdom.m_KingdomAddress, int(land.m_LandIndex)},
                            land.m_UserNickName, HistoryNameType::FmIDFormat);
    const bool isNamed = (land.IsShrine() || land.IsTerritory()) && !land.IsEmpty();
    visit.m_FmID = isNamed ? land.m_TerritoryNameValue : land.m_LandNameValue;
    SaveAddress(visit);
}

void KingdomAddressData::RemoveAddress(const MapAddress& address)
{
    KingdomAddressData history = Load();
    std::erase(history.m_AddressList, address);
    Save(history);
}

void KingdomAddressData::RemoveAddress(int index)
{
    KingdomAddressData history = Load();
    if (index < 0 || index >= std::ssize(history.m_AddressList))
        return;
    history.m_AddressList.erase(history.m_AddressList.begin() + index);
    Save(history);
}

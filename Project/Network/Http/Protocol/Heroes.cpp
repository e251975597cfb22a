#include "Project/Network/Http/Protocol/Heroes.h"

#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Hero/HeroTrainingTable.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Network/Http/Protocol/HeroSteps.h"

using namespace HeroSteps;

namespace
{
// An order to pass a property or a skill from a slot of one hero, the source, to a slot of another.
struct Transmission
{
    std::vector<Json::Member> Fields(std::optional<Json::Member> last = {}) const
    {
        std::vector<Json::Member> fields = {{"TargetHiredID", targetHiredID},
                                            {"TargetSlotID", targetSlotID},
                                            {"TransHiredID", transHiredID},
                                            {"TransSlotID", transSlotID}};
        if (last)
            fields.push_back(*last);
        return fields;
    }

    int64_t targetHiredID;
    int targetSlotID;
    int64_t transHiredID;
    int transSlotID;
};

void PassProperty(const Transmission& order)
{
    const Edit<TerritoryHeroData> target = Holding()->GetHeroData(order.targetHiredID);
    const Ptr<TerritoryHeroData> source = Holding()->GetHeroData(order.transHiredID);
    const auto replaced = target ? target->GetLearnedPropertyDataBySlot(order.targetSlotID, true) : nullptr;
    const auto passed = source ? source->GetLearnedPropertyDataBySlot(order.transSlotID, true) : nullptr;
    if (replaced && passed)
    {
        Edit(replaced)->m_SkillID = passed->m_SkillID;
        Edit(replaced)->m_LearnedTime = TimeMgr().ServerTime();
        target->m_HitPoint = std::min(target->m_HitPoint, target->HitPointMax());
    }
    Holding()->ClearheroAttrData();
    LetGo(order.transHiredID);
}

// Saves the order, so that the game can offer it again when the player next enters the town.
void KeepPending(const Transmission& order)
{
    const Edit<TerritoryData> holding = Holding();
    holding->m_AttrTransTerritoryID = holding->m_TerritoryID;
    holding->m_AttrTargetHiredID = order.targetHiredID;
    holding->m_AttrTargetSlotID = order.targetSlotID;
    holding->m_AttrTransHiredID = order.transHiredID;
    holding->m_AttrTransSlotID = order.transSlotID;
}

// The reply contains only the diamonds, so subtract the price in gold here.
void PayGoldFor(const Transmission& order)
{
    if (const Ptr<TerritoryHeroData> source = Holding()->GetHeroData(order.transHiredID))
        if (const auto price = Tuning().GetSkillTransPaymentData(source->m_Grade, order.transSlotID))
            Holding()->AddCount(Stock::Gold, -double(price->m_GoldCount));
}

void PassSkill(const Transmission& order, bool sourceStays)
{
    const Edit<TerritoryHeroData> target = Holding()->GetHeroData(order.targetHiredID);
    const Edit<TerritoryHeroData> source = Holding()->GetHeroData(order.transHiredID);
    const auto replaced = target ? target->GetLearnedSkillDataBySlot(order.targetSlotID, true) : nullptr;
    const auto passed = source ? source->GetLearnedSkillDataBySlot(order.transSlotID, true) : nullptr;
    if (!replaced || !passed)
        return;

    TerritoryHeroData::LearnedSkillData blank;
    const Ptr<HeroSkillData> placeholder = DM::Inst().GetEmptySkillData(order.transSlotID);
    blank.m_SkillID = placeholder ? placeholder->m_ID : -1;
    blank.m_LearnedTime = Edit(passed)->m_LearnedTime = TimeMgr().ServerTime();
    target->SwapLearnedSkillData(*replaced, *passed);
    source->SwapLearnedSkillData(*passed, blank);
    for (const auto& hero : {target, source})
        hero->m_HitPoint = std::min(hero->m_HitPoint, hero->HitPointMax());

    if (sourceStays)
        Holding()->HeroDataUpdatedCallBack.Raise();
    else
        LetGo(order.transHiredID);
}

void Heal(const TerritoryData::HeroList& heroes)
{
    for (const Edit<TerritoryHeroData> hero : heroes)
        hero->m_HitPoint = hero->HitPointMax();
}
} // namespace

// ---- Transferring properties and skills between heroes

void HttpNetworkManager::HeroAttributeTransInfo(int64_t targetHiredID, int targetSlotID, int64_t transHiredID,
                                                int transSlotID, GLEnum::HeroAttrTransType transType,
                                                NetCallBack callBack)
{
    const Transmission order{targetHiredID, targetSlotID, transHiredID, transSlotID};
    Send(HeaderIDs::HERO_ATTRIBUTE_TRANS_INFO, order.Fields({{"TransType", int(transType)}}), callBack,
         [order](const Json& reply, HeroAttributeTransInfoCBData& result)
         {
             result.InfoResCode = reply.GetInt("InfoResCode");
             if (result.InfoResCode == result.TRANS_SUCCESS)
             {
                 result.TargetSlotID = reply.GetInt("TargetSlotID");
                 result.TransSlotID = reply.GetInt("TransSlotID");
             }
             EditUser().ExtractDiaCount(reply);
             if (result.InfoResCode == result.TRANS_SUCCESS)
                 KeepPending({order.targetHiredID, result.TargetSlotID, order.transHiredID, result.TransSlotID});
         });
}

void HttpNetworkManager::HeroAttributeTransmission(int64_t targetHiredID, int targetSlotID, int64_t transHiredID,
                                                   int transSlotID, NetCallBack callBack)
{
    const Transmission order{targetHiredID, targetSlotID, transHiredID, transSlotID};
    Send(HeaderIDs::HERO_ATTRIBUTE_TRANSMISSION, order.Fields(), callBack,
         OWN_CODE(HeroAttributeTransmissionCBData, TransResCode, [order] { PassProperty(order); }));
}

void HttpNetworkManager::HeroAttributeTransCancel(NetCallBack callBack)
{
    Send(HeaderIDs::HERO_ATTRIBUTE_TRANS_CANCEL, {}, callBack,
         [](const Json& reply, HeroAttributeTransCancelCBData& result)
         {
             result.CancelResCode = reply.GetInt("CancelResCode");
             if (result.CancelResCode != result.CANCEL_SUCCESS)
                 return;
             const HeroUnitData::UpdateStat loss(reply);
             const Edit<TerritoryHeroData> hero = Holding()->GetHeroData(Holding()->m_AttrTransHiredID);
             Holding()->ClearheroAttrData();
             if (!hero)
                 return;
             result.LostExpPoint = hero->TotalExpPoint();
             loss.UpdateStatData(*hero);
             result.LostExpPoint -= hero->TotalExpPoint();
         });
}

void HttpNetworkManager::HeroSkillTransmission(int64_t targetHiredID, int targetSlotID, int64_t transHiredID,
                                               int transSlotID, GLEnum::SkillTransPayType payType, NetCallBack callBack)
{
    const Transmission order{targetHiredID, targetSlotID, transHiredID, transSlotID};
    Send(HeaderIDs::TRANS_HERO_SKILL, order.Fields({{"PaymentType", int(payType)}}), callBack,
         [order, payType](const Json& answer, HeroSkillTransmissionCBData& result)
         {
             result.TransResCode = answer.GetInt("TransResCode");
             result.PayType = payType;
             const Json reply =
                 TreatAsSuccess(answer, "TransResCode", {result.TRANS_SUCCESS_GOOD, result.TRANS_SUCCESS_BAD});
             const ReplySteps price = [&](UserInfoData& user, const TerritoryDataExtractor&)
             { user.ExtractDiaCount(reply); };
             Rehearse(price);
             if (payType == GLEnum::SkillTransPayType::Gold && !IsRefusal(reply))
                 PayGoldFor(order);
             if (result.TransResCode == result.TRANS_SUCCESS_GREATE || result.TransResCode == result.TRANS_SUCCESS_GOOD)
                 PassSkill(order, result.TransResCode == result.TRANS_SUCCESS_GREATE);
             ReadWhole(price);
         });
}

// ---- Deleting notices of new skills

void HttpNetworkManager::DeleteHeroSkillNotify(IDList skillNotifyIDList, NetCallBack callBack)
{
    Send(HeaderIDs::DELETE_HERO_SKILL_NOTIFY, {{"SkillNotifyIDList", skillNotifyIDList}}, callBack,
         [](const Json&, DeleteHeroSkillNotifyCBData&) {});
}

// ---- Resetting a hero's stats

void HttpNetworkManager::HeroStatReset(int64_t heroHiredID, NetCallBack callBack)
{
    Send(HeaderIDs::RESET_HERO_STATS, {{"HiredID", heroHiredID}}, callBack,
         [heroHiredID](const Json& reply, HeroStatResetCBData& result)
         {
             result.StatResetResCode = reply.GetInt("StatResetResCode");
             const ReplySteps price = [&](UserInfoData& user, const TerritoryDataExtractor& holding)
             {
                 user.ExtractDiaCount(reply);
                 holding.ExtractResourceData(reply);
             };
             Rehearse(price);
             const Edit<TerritoryHeroData> hero = Holding()->GetHeroData(heroHiredID);
             if (hero && result.StatResetResCode == result.RESET_SUCCESS)
             {
                 HeroUnitData::UpdateStat points(reply);
                 points.m_Level.reset();
                 points.m_ExpPoint.reset();
                 points.ApplyTo(*hero);
                 Holding()->HeroStatResetCallBack.Raise(heroHiredID);
             }
             ReadWhole(price);
         });
}

// ---- Using drill cards on a hero

void HttpNetworkManager::HeroDrill(int64_t heroHiredID, int heroDrillCount, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_DRILL, {{"HiredID", heroHiredID}, {"HeroDrillCount", heroDrillCount}}, callBack,
         [heroHiredID, heroDrillCount](const Json& reply, HeroDrillCBData& result)
         {
             result.DrillResCode = reply.GetInt("DrillResCode");
             const HeroUnitData::UpdateStat growth(reply);
             ReadWhole(
                 [&](UserInfoData&, const TerritoryDataExtractor& holding)
                 {
                     holding.ExtractResourceData(reply);
                     holding.ExtractHiringHeroLineData(reply);
                 });
             const Edit<TerritoryHeroData> hero = Holding()->GetHeroData(heroHiredID);
             if (!hero || result.DrillResCode != result.HERODRILL_SUCCESS)
                 return;
             // The reply doesn't contain the items that were used up, so subtract them here.
             for (const auto& [itemID, count] : DrillPlan(*hero, heroDrillCount).items)
                 Holding()->AddTerritoryStorageItemCount(itemID, -count);
             growth.ApplyTo(*hero);
             Holding()->HeroDataUpdatedCallBack.Raise();
             Holding()->HeroDrillCountUpdatedCallBack.Raise(heroHiredID);
         },
         {.deeds = {QuestEndType::HeroDrill, QuestEndType::HeroLevel}});
}

// ---- Locks on a hero's dismissal and experience

void HttpNetworkManager::HeroLock(int64_t hiredID, GLEnum::HeroLockType heroLockType, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_LOCK, {{"HiredID", hiredID}, {"LockType", int(heroLockType)}}, callBack,
         [hiredID](const Json& reply, HeroLockCBData& result)
         {
             result.LockResCode = reply.GetInt("LockResCode");
             const Edit<TerritoryHeroData> hero = Holding()->GetHeroData(hiredID);
             if (!hero || result.LockResCode != result.HEROLOCK_SUCCESS)
                 return;
             const bool isExpLock = reply.GetInt("ExpLockFlag") > 0;
             hero->m_IsDeleteLock = reply.GetInt("DeleteLockFlag") > 0;
             hero->m_IsExpLock = isExpLock;
             Holding()->HeroStatResetCallBack.Raise(hiredID);
         });
}

// ---- Assigning and releasing a hero's units

void HttpNetworkManager::ReleaseHeroArmUnit(int64_t heroHiredID, NetCallBack callBack)
{
    Send(HeaderIDs::RELEASE_HERO_ARMUNIT, {{"HiredID", heroHiredID}}, callBack,
         [heroHiredID](const Json& reply, ReleaseHeroArmUnitCBData& result)
         {
             result.ReleaseResCode = reply.GetInt("ReleaseResCode");
             const ReplySteps pool = [&](UserInfoData&, const TerritoryDataExtractor& holding)
             { holding.ExtractArmUnitData(reply); };
             Rehearse(pool);
             const Edit<TerritoryHeroData> hero = Holding()->GetHeroData(heroHiredID);
             if (hero && result.ReleaseResCode == result.RELEASE_SUCCESS)
                 hero->ClearArmUnitList();
             ReadWhole(pool);
         });
}

void HttpNetworkManager::DeployHeroArmUnitList(int64_t heroHiredID, const OrderedMap<int, int64_t>& armUnitDict,
                                               const OrderedMap<int, int64_t>& unsetUnitDict, NetCallBack callBack)
{
    const auto deploy = [=]
    {
        Holding()->DeployHeroArmUnitList(heroHiredID, armUnitDict, unsetUnitDict);
        Holding()->ArmUnitCountUpdatedCallBack.Raise();
    };
    Send(HeaderIDs::DEPLOY_HERO_ARMUNIT_LIST,
         {{"HiredID", heroHiredID}, {"ArmUnitList", RowsOf(armUnitDict, "UnitType", "UnitCount")}}, callBack,
         OWN_CODE(DeployHeroArmUnitListCBData, DeployResCode, deploy));
}

// ---- Healing heroes

void HttpNetworkManager::StartHeroHealing(int64_t heroHiredID, int healType, NetCallBack callBack)
{
    const bool healsAll = healType == StartHeroHealingCBData::ALL_HEROES;
    Send(HeaderIDs::START_HERO_HEALING, {{"HiredID", healsAll ? -1 : heroHiredID}, {"HealingType", healType}}, callBack,
         [heroHiredID, healsAll](const Json& reply, StartHeroHealingCBData& result)
         {
             result.HealingResCode = reply.GetInt("HealingResCode");
             const ReplySteps healings = [&](UserInfoData&, const TerritoryDataExtractor& holding)
             { holding.ExtractHeroHealingDataList(reply); };
             if (!healsAll)
                 Rehearse(healings);
             EditUser().ExtractDiaCount(reply);
             if (result.HealingResCode != result.HEALING_SUCCESS)
                 return;
             Heal(healsAll ? Holding()->GetHealingHeroDataList() : Holding()->GetHeroData(std::vector{heroHiredID}));
             if (healsAll)
                 Holding()->HeroHealingDataUpdatedCallBack.Raise();
             else
                 ReadWhole(healings);
         });
}

void HttpNetworkManager::ImmediateHealing(int64_t heroHealingID, NetCallBack callBack)
{
    Send(HeaderIDs::IMMEDIATE_HEALING, {{"HeroHealingID", heroHealingID}}, callBack,
         [](const Json& reply, ImmediateHealingCBData& result)
         {
             result.HealingResCode = reply.GetInt("HealingResCode");
             ReadWhole(
                 [&](UserInfoData& user, const TerritoryDataExtractor& holding)
                 {
                     user.ExtractDiaCount(reply);
                     holding.ExtractHeroHealingDataList(reply);
                 });
         });
}

void HttpNetworkManager::TerritoryHealingList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_HEALING_LIST, {}, callBack,
         [](const Json& reply, TerritoryHealingListCBData&)
         { DM::Inst().TerritoryDataExtractor().ExtractHeroHealingDataList(reply); },
         {.role = Role::News});
}

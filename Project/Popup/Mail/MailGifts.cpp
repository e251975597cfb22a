#include "Project/Popup/Mail/MailGifts.h"

#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Global/Build.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Mail.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"
#include "Project/Popup/Screen.h"

using GLEnum::FacebookShareType;
using GLEnum::QuestRewardType;
using enum Message;

namespace
{
constexpr float DURATION_GIFT_EFFECT = 0.8f;
constexpr float DURATION_GIFT_EFFECT_GAB = 0.5f;
constexpr int HIGHEST_COMMON_GRADE = 4;

bool NeedsATown(const Ptr<MessageGiftData>& gift)
{
    const QuestRewardType type = gift->m_RewardType;
    return type == QuestRewardType::TradeGoods || type == QuestRewardType::HeroDrillCard ||
           type == QuestRewardType::HeroItem || type == QuestRewardType::HeroItemTaken;
}

void ShowGiftEffect(const UserMessageData& mail)
{
    for (float place = 0; const Ptr<MessageGiftData>& gift : mail.GetGiftDataList())
    {
        FlyReward(*gift, {30 * place - 50, -50}, 150, {1.2f, 1.44f}, DURATION_GIFT_EFFECT,
                  place * DURATION_GIFT_EFFECT_GAB);
        ++place;
    }
}

void ShowNewHeroPopup(int heroID, bool isNew, int64_t hiredLogID)
{
    const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(heroID);
    if (!hero)
        return;
    if (isNew && hero->m_Grade > HIGHEST_COMMON_GRADE && !Build::IsDized() &&
        DM::Inst().FacebookShare(FacebookShareType::HireHero, hero, hiredLogID))
        return;
    PopupMgr().ShowPopup<TempleNewHeroPopup>()->m_HeroUnitData = hero;
}
} // namespace

void MailGifts::Take(const Mail& mail, Vec2 buttonPosition)
{
    if (CurrTerritory()->IsShrine() && std::ranges::any_of(mail->GetGiftDataList(), NeedsATown))
        return GL::Inst().ShowAlertPopup(InvalidTargetTitle, CantShrineRecevedPostMessage);
    if (mail->HasHeroGift() && !CurrTerritory()->CheckHiringHeroLineCountCount())
        return GL::Inst().ShowAlertPopup(ItemUseFailTitle, HireHeroFailInMessage);
    if (mail->CanHSellHeroGiftToReceive())
        return OfferExchange(mail, buttonPosition);

    // At an army base, items go to the player's main town, which has a storage.
    const bool hasStorage = CurrTerritory()->IsExistItemStorage() || CurrTerritory()->IsArmyBase();
    using Result = MessageGiftCBData;
    HttpNetMgr().MessageGift(
        mail->m_MessageID, int(mail->m_MessageKeepFlag),
        Reply(&Result::GiftResCode)
            .Then({this, [this, mail](const Result& result) { OnTaken(mail, result); }})
            .Failed(m_ReadAgain)
            .Invalid({Result::GIFT_FAIL_ALREADY, Result::GIFT_FAIL_INVALID}, m_ReadAgain)
            .Invalid({Result::GIFT_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
            .Alert(Result::GIFT_FAIL_DUPLICATEHERO, InvalidTargetTitle, DuplicateHeroMessage)
            .Alert(Result::GIFT_FAIL_RECEVEDSHRINE, InvalidTargetTitle, CantShrineRecevedPostMessage)
            .Alert(Result::GIFT_FAIL_LACKSTORAGE, InvalidTargetTitle,
                   hasStorage ? ItemTransFailStorageFull : ItemTransFailNotExistStorage)
            .Alert(Result::GIFT_FAIL_UNABLEHIREHERO, InvalidTargetTitle, HireHeroFailInMessage));
}

void MailGifts::OnTaken(const Mail& mail, const MessageGiftCBData& result)
{
    const int64_t hiredLogID = result.HiredLogID;
    m_OnChanged();
    if (!mail->HasHeroGift())
        return ShowGiftEffect(*mail);
    if (!Build::IsDized())
        StartRoutine(ShowRewardGetHeroine(mail, hiredLogID));
    HttpNetMgr().TerritoryHeroList(Reply().Then(
        {this, [=, isNew = result.IsNewHero] { ShowNewHeroPopup(mail->MessageHeroID(), isNew, hiredLogID); }}));
}

Routine MailGifts::ShowRewardGetHeroine(Mail mail, int64_t hiredLogID)
{
    using GLEnum::HeroSectionType;
    const std::vector<Ptr<MessageGiftData>> gifts = mail->GetGiftDataList();
    co_await Seconds(float(gifts.size()) * DURATION_GIFT_EFFECT_GAB);
    for (const Ptr<MessageGiftData>& gift : gifts)
    {
        const Ptr<HeroUnitData> hero = gift->IsHeroCard() ? DM::Inst().GetHeroUnitData(gift->m_RewardTarget) : nullptr;
        if (hero && (hero->HasComingSection(HeroSectionType::NPC) || hero->HasComingSection(HeroSectionType::Unique)))
            DM::Inst().FacebookShare(FacebookShareType::GetHeroine, hero, hiredLogID);
    }
}

// ---- Exchanging a duplicate hero for diamonds

void MailGifts::OfferExchange(const Mail& mail, Vec2 buttonPosition)
{
    const Ptr<MessageGiftData> gift = mail->GetGiftData(QuestRewardType::TakeHeroCard);
    const Ptr<HeroUnitData> hero = gift ? DM::Inst().GetHeroUnitData(gift->m_RewardTarget) : nullptr;
    if (!hero)
        return;
    const std::string price = StringUtil::GetCountString(mail->GetDiaFromSellHeroGift());
    GL::Inst().ShowConfirmWithHeroPopup(HeroResellTitle, Words(HeroResellMessage, price), hero,
                                        OnYes({this, [=, this] { Exchange(mail, buttonPosition); }}));
}

void MailGifts::Exchange(const Mail& mail, Vec2 buttonPosition)
{
    // Get the price now, since the mail no longer has it after the exchange.
    const auto onExchanged = [=, this, price = mail->GetDiaFromSellHeroGift()]
    {
        GL::Inst().ShowRewardEffect(buttonPosition, QuestRewardType::Diamond, price);
        m_OnChanged();
    };
    const Handler<> redraw{this, [this] { m_OnChanged(); }};
    const Handler<> readHeroes{this, [this] {
                                   HttpNetMgr().TerritoryHeroList(Reply().Then({this, [this] { m_OnChanged(); }}));
                               }};
    using Result = MessageGiftResellCBData;
    HttpNetMgr().MessageGiftResell(
        mail->m_MessageID, int(mail->m_MessageKeepFlag),
        Reply(&Result::ResellResCode)
            .Then({this, onExchanged})
            .Failed(m_ReadAgain)
            .Alert(Result::RESELL_FAIL_NOREWARD, HeroResellTitle, HeroResellFailNoTarget, redraw)
            .Alert(Result::RESELL_FAIL_ALREADY, HeroResellTitle, HeroResellFailAlready, redraw)
            .Alert(Result::RESELL_FAIL_CANTSELL, HeroResellTitle, HeroResellFailUnhireHero, readHeroes));
}

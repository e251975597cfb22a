#include "Project/Popup/Shop/FacebookSharePopup/FacebookSharePopup.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Shop/VIPInfoData.h"
#include "Project/Effect/BackShineEffect.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Social/FacebookSocial.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/TitlePlaque.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/VIPInfoPopup/VIPInfoPopup.h"

using namespace GLEnum;
using enum Message;

namespace
{
constexpr int64_t MAX_COUNT = 999'999;
// The size of the rays that shine from behind the popup.
constexpr float BACK_SHINE_SCALE = 5.5f;
constexpr float SHINE_SCALE = 0.4f;

struct Wording
{
    DisplayText title, main, sub, reward;
    std::string subIcon = {};
};

// The texts that the player's friends read in the shared post.
struct Post
{
    DisplayText title, description;
    int64_t conditionValue = -1;
};

template <class Record>
Ptr<Record> SubData(const FacebookShareOffer& offer)
{
    const Ptr<Record>* record = std::any_cast<Ptr<Record>>(&offer.m_SubData);
    return record ? *record : nullptr;
}

// Whether the visitor was only added to the collection, since the player can't hire more heroes.
bool IsOnlyCollected(const HeroUnitData& visitor)
{
    return !CurrTerritory()->GetHeroDataByHeroID(visitor.m_ID);
}

// If there are several rewards for the grade, the texts name the last one.
Wording CollectionWording(int grade)
{
    Wording words{Words(Caption::FBShareCollectHero, grade), Words(FBCollectHeroMainMessage, grade), "",
                  FBCollectHeroRewardMessage};
    const auto name = [&](std::string icon, Message line, Caption reward, int64_t count)
    {
        words.subIcon = std::move(icon);
        words.sub = Words(line, Words(reward, StringUtil::GetCountString(MAX_COUNT, count)));
    };
    for (const auto& reward : Tuning().GetHeroGradeCollectRewardDataList(grade))
    {
        if (reward->m_RewardType == QuestRewardType::Reputation)
            name(SNConst::GetPopupIconSpriteName(PopupIconType::Reputation), FBCollectHeroSubFormMailMessage,
                 Caption::HeroRewardReputation, reward->RewardCount());
        else if (reward->m_RewardType == QuestRewardType::Diamond)
            name(SNConst::GetGuildResourceIconSpriteName(GuildResourceType::Diamond), FBCollectHeroSubFormMailMessage,
                 Caption::HeroRewardDia, reward->RewardCount());
        else if (reward->m_RewardType == QuestRewardType::OpenCollectHeroSkill)
            name(SNConst::GetPopupIconSpriteName(PopupIconType::Hero), FBCollectHeroSubCheckMessage,
                 Caption::HeroRewardOpenInfo, reward->m_RewardTarget);
    }
    return words;
}

Wording WordingOf(const FacebookShareOffer& offer)
{
    using enum FacebookShareType;
    const int64_t chapter = offer.m_SubLongData + 1;
    const Ptr<HeroUnitData> hero = SubData<HeroUnitData>(offer);
    switch (offer.m_FBShareType)
    {
    case HireHero:
        if (hero && IsOnlyCollected(*hero))
            return {NewCollectHeroTitle, NewCollectHeroMessage, NewHeroTip, FBHiretHeroRewardMessage};
        return {Caption::FBShareHireHero, FBHireHeroMainMessage, FBHiretHeroSubMessage, FBHiretHeroRewardMessage};
    case CollectHero: return CollectionWording(int(offer.m_SubLongData));
    case CreateGuild: return {Caption::FBShareCreateGuild, FBGuildMainMessage, FBGuildSubMessage, FBGuildRewardMessage};
    case LevelupVIP: return {Caption::FBShareVIPLevel, FBVIPMainMessage, FBVIPSubMessage, FBVIPRewardMessage};
    case MainQuest:
        return {Words(Caption::FBShareChapterClear, chapter), Words(FBChapterMainMessage, chapter), FBChapterSubMessage,
                Words(FBChapterRewardMessage, chapter)};
    case GetHeroine:
        // `m_SubLongData` is the ID of the hire. If nobody was hired, one of the player's own heroes has evolved.
        if (offer.m_SubLongData == -1)
            return {LocalStringMgr().GetPopupTitle(PopupType::HeroNewSkillInfoPopup),
                    Words(HeroNewSkillTitle, HeroViews::NameOfHero(hero)), FBHiretHeroSubMessage,
                    FBHiretHeroRewardMessage};
        return {Caption::FBShareGetHeroine, FBHeroineMainMessage, FBHeroineSubMessage, FBHeroineRewardMessage};
    default: return {Caption::FBShareDefault, "", "", ""};
    }
}

// The post for `GetHeroine`: the player has gained a companion, or the player's own card has reached a higher grade.
Post HeroinePost(const HeroUnitData& hero, const std::string& lord, int64_t logID)
{
    if (hero.m_CardType != HeroCardType::Player)
        return {Words(FBShareHeroineTitle, lord, hero.Name(), hero.m_Grade),
                Words(FBShareHeroineMessage, hero.Name(), lord), logID};
    if (hero.m_Grade < 3)
        return {Words(FBShareUserGrade2Title, lord), FBShareUserGrade2Message, logID};
    if (hero.m_Grade == 3)
        return {Words(FBShareUserGrade3Title, lord), FBShareUserGrade3Message, logID};
    return {FBShareUserGrade4Title, Words(FBShareUserGrade4Message, lord), logID};
}

Post PostOf(const FacebookShareOffer& offer)
{
    using enum FacebookShareType;
    const FacebookShareType type = offer.m_FBShareType;
    const std::string& lord = User().m_NickName;
    const int64_t value = offer.m_SubLongData;
    const Ptr<HeroUnitData> hero = SubData<HeroUnitData>(offer);
    const Ptr<VIPInfoData> vip = SubData<VIPInfoData>(offer);
    const Ptr<MyGuildData> guild = Guilds().MyGuild();
    if (type == HireHero && hero)
        return {IsOnlyCollected(*hero) ? hero->Name() : Words(FBShareHireHeroTitle, hero->Name()),
                Words(FBShareHireHeroMessage, lord, hero->m_Grade, hero->Name()), value};
    if (type == CollectHero)
        return {Words(FBShareCollectHeroTitle, value), Words(FBShareCollectHeroMessage, lord, value)};
    if (type == CreateGuild && guild)
        return {Words(FBShareCreateGuildTitle, guild->m_GuildName),
                Words(FBShareCreateGuildMessage, lord, guild->m_GuildName), guild->m_GuildID};
    if (type == LevelupVIP && vip)
        return {Words(FBShareVIPTitle, vip->m_VIPLevel), Words(FBShareVIPMessage, lord)};
    if (type == MainQuest)
        return {Words(FBShareChapterClearTitle, lord, value + 1), Words(FBShareChapterClearMessage, lord)};
    return type == GetHeroine && hero ? HeroinePost(*hero, lord, value) : Post();
}

// Centres the text together with the icon in front of it.
void WriteLine(const View& line, const std::string& text, bool hasIcon)
{
    constexpr float ICON_ROOM = 44;
    const Ref<Label> label = line.Get<Label>("Label");
    label->SetText(text);
    label->Node().SetX(hasIcon ? ICON_ROOM / 2 : 0);
    line["Icon"]->SetX(-label->PrintedSize().x / 2);
    line.Show("Icon", hasIcon);
}

// Removes the offer to share, for a device that can't share, and makes the paper shorter.
void LeaveOutOffer(const View& view)
{
    constexpr float OFFER_HEIGHT = 114;
    const Ref<Widget> paper = view.Get<Widget>("Paper");
    view.Show("OfferUI", false);
    view.Show("OKBtn", true);
    paper->SetSize(paper->Size() - Vec2{0, OFFER_HEIGHT});
    paper->Node().SetY(paper->Node().Position().y + OFFER_HEIGHT / 2);
    paper->Node().Parent()->SetY(-OFFER_HEIGHT / 2);
}

const AtLaunch OFFER_TO_SHARE(
    []
    {
        DM::Inst().FacebookShareCallBack.Add([](const FacebookShareOffer& offer)
                                             { PopupMgr().ShowPopup<FacebookSharePopup>()->m_Offer = offer; });
    });
} // namespace

void FacebookSharePopup::InitScripts()
{
    ScalablePopupBase::InitScripts();
    const View view = m_PopupPanelObj;
    if (!m_Offer.m_FacebookBoastData)
    {
        view.Show("ContentsUI", false);
        return GL::Inst().ShowConfirmPopup(FBSocialErrorTitle, FBSocialInitError, HANDLER(ClosePopup));
    }
    view.OnTap("ShareBtn", HANDLER(OnShareBtnClick));
    view.OnTap("DeclineBtn", HANDLER(ClosePopup));
    view.OnTap("OKBtn", HANDLER(ClosePopup));
    ShowMoment(view);
    if (!FacebookSocial::IsSupported())
        LeaveOutOffer(view);
    EffectMgr().ShowEffect<BackShineEffect>(m_PopupBGPlaneSprite->Node(),
                                            [](BackShineEffect& rays) {
                                                rays.m_Scale = {BACK_SHINE_SCALE, BACK_SHINE_SCALE};
                                            });
}

// This page is shown only once. It may open while the player taps through a story, and its OK button then covers the
// text. So the whole popup, with its buttons, ignores taps for a moment.
void FacebookSharePopup::OnShowingEnd()
{
    ScalablePopupBase::OnShowingEnd();
    App().Single<Input>().SkipTaps(m_PopupRootObj);
}

void FacebookSharePopup::ShowMoment(const View& view) const
{
    const FacebookShareType type = m_Offer.m_FBShareType;
    const Wording words = WordingOf(m_Offer);
    const Ptr<VIPInfoData> vip = SubData<VIPInfoData>(m_Offer);
    const std::string reward = StringUtil::GetCountString(MAX_COUNT, m_Offer.m_FacebookBoastData->RewardCount());
    SetPlaqueTitle(*view["TitleUI"], words.title, view.Get<Widget>("Paper")->Size().x - 60);
    WriteLine(view["MainLine"], words.main, bool(vip));
    WriteLine(view["SubLine"], words.sub, !words.subIcon.empty());
    WriteLine(view["RewardLine"], Words(FBRewardMessage, reward), true);
    view.SetSprite("SubLine/Icon", words.subIcon);
    view.SetText("FBLabel", words.reward);
    if (vip)
    {
        view.Get<Sprite>("MainLine/Icon")->SetSprite(GL::Inst().LoadResMgrShopItemProfileAtlas(), vip->m_IconSprite);
        view.OnTap("MainLine/Icon", [] { PopupMgr().ShowPopup<VIPInfoPopup>(); });
    }

    if (type == FacebookShareType::HireHero || type == FacebookShareType::GetHeroine)
        ShowHiredHero(view);
    if (type == FacebookShareType::HireHero)
        return view.Show("SubBGSprite", false);
    // For `MainQuest`, `m_SubLongData` is the ID of a story chapter. Some chapters have their own picture.
    const Ref<Sprite> picture = view.Get<Sprite>("SubBGSprite");
    const std::string common = SNConst::GetFacebookShareBG(type);
    const std::string own = Format("{0}_{1}", common, m_Offer.m_SubLongData);
    picture->SetSpriteName(type == FacebookShareType::MainQuest && HasSprite(picture->GetAtlas(), own) ? own : common);
}

void FacebookSharePopup::ShowHiredHero(const View& view) const
{
    const Ptr<HeroUnitData> hero = SubData<HeroUnitData>(m_Offer);
    view.Show("HeroUI", true);
    HeroViews::ShowShines(hero ? hero->m_Grade : 0, view.At("EffectUI"), view["Sparkles"], SHINE_SCALE);
    view.Get<PopupCommonHeroProfileUI>("ProfileUI")->SetData(hero);
    SoundMgr().PlayGlobalSound(SoundPlayType::OneShot, GlobalSound::EFM_Action_NewHero);
}

void FacebookSharePopup::OnShareBtnClick()
{
    const Post post = PostOf(m_Offer);
    AccountMgr().FacebookShare(*m_Offer.m_FacebookBoastData, post.title, post.description, post.conditionValue,
                               HANDLER(FacebookShareCallBack));
}

void FacebookSharePopup::FacebookShareCallBack(const FBShareResult& result)
{
    if (!result.IsSuccess)
        GL::Inst().ShowAlertPopup(Caption::FacebookShare, result.Error);
    else if (IsAlive())
        ClosePopup();
}

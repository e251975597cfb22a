#include "Project/Global/Managers/Social/FacebookSocial.h"

#include "Engine/Draw/Marks.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/Community.h"

namespace
{
Sharing& Service()
{
    return App().Single<Sharing>();
}

void FBShareLink(const Sharing::Link& link, const FacebookSocial::ShareCallBack& callback)
{
    Service().Share(link,
                    [callback](const Sharing::Outcome& outcome)
                    {
                        if (outcome.isCancelled)
                            callback.CallIfAlive({.CanPost = true, .Error = DisplayText(Message::FBSocialShareCancel)});
                        else
                            callback.CallIfAlive({outcome.error.empty(), true, LiteralLines(outcome.error)});
                    });
}
} // namespace

bool FacebookSocial::IsSupported()
{
    return Build::ClientMarket() != GLEnum::MarketType::None && Service().IsSupported();
}

void FacebookSocial::Init()
{
    StartService({});
}

void FacebookSocial::ShareLink(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                               const std::string& contents, int64_t conditionValue, ShareCallBack callback)
{
    const Sharing::Link link{Tuning().m_FBBoastLinkURL, title, contents, facebookBoastData.m_ImageURL};
    StartService({this, [=, this, boastID = facebookBoastData.m_FBBoastID]
                  {
                      if (m_CanPost)
                          FacebookReward(boastID, conditionValue, link, callback);
                      else
                          callback.CallIfAlive({.Error = DisplayText(Message::FBSocialInitError)});
                  }});
}

void FacebookSocial::StartService(Handler<> done)
{
    if (m_CanPost || Build::ClientMarket() == GLEnum::MarketType::None)
        return done();
    const auto conclude = [this, done]
    {
        m_CanPost = Service().IsStarted();
        if (m_CanPost)
            Service().LogActivation();
        done();
    };
    if (Service().IsStarted())
        return conclude();
    Service().Start({this, [conclude, cover = GL::Inst().HoldLoadingPopup()]() mutable
                     {
                         // Release the cover only after `conclude`, which may send a request. Otherwise the cover would
                         // close and open again.
                         const std::shared_ptr<void> held = std::move(cover);
                         conclude();
                     }});
}

void FacebookSocial::FacebookReward(int boastID, int64_t conditionValue, const Sharing::Link& link,
                                    const ShareCallBack& callback)
{
    using Result = FBBoastRewardReceiveCBData;
    const auto refusal = [&](Message why)
    { return [callback, why] { callback.CallIfAlive({.CanPost = true, .Error = DisplayText(why)}); }; };
    HttpNetMgr().FBBoastRewardReceive(
        boastID, conditionValue,
        Reply(&Result::ReceiveResCode)
            .Then([link, callback] { FBShareLink(link, callback); })
            .On(Result::RECEIVE_FAIL_INVALID, refusal(Message::FBSocialRewardErrorInvalid))
            .On(Result::RECEIVE_FAIL_ALREADY, refusal(Message::FBSocialRewardErrorAlready))
            .Otherwise(refusal(Message::FBSocialRewardErrorUnknown)));
}

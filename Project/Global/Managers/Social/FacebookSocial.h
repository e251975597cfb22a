#pragma once

#include "Engine/Device/Sharing.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/Managers/Social/SocialBase.h"

struct FBShareResult
{
    bool IsSuccess = false;
    // The service has started.
    bool CanPost = false;
    // Ready to be shown.
    std::string Error;
};

// Shares a success with the player's friends. The reward is claimed before the dialog opens, and stays claimed when
// the player then turns back. Achievements are only recorded.
class FacebookSocial : public SocialBase
{
public:
    using ShareCallBack = Handler<const FBShareResult&>;

    // Without it, every share fails.
    static bool IsSupported();

    void Init() override;
    // Starts the service first where it has not started. An error of the exchange has its own alert, and no result.
    void ShareLink(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                   const std::string& contents, int64_t conditionValue, ShareCallBack callback);

private:
    // m_CanPost tells how it went.
    void StartService(Handler<> done);
    void FacebookReward(int boastID, int64_t conditionValue, const Sharing::Link& link, const ShareCallBack& callback);

    bool m_CanPost = false;
};

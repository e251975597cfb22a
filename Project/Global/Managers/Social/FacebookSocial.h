#pragma once

#include "Engine/Device/Sharing.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/Managers/Social/SocialBase.h"

struct FBShareResult
{
    bool IsSuccess = false;
    // False if the service for sharing links couldn't start.
    bool CanPost = false;
    // The text to show to the player.
    std::string Error;
};

// Shares a success with the player's friends on Facebook. The reward is claimed before the dialog for sharing opens,
// and the player keeps it even if they then cancel.
class FacebookSocial : public SocialBase
{
public:
    using ShareCallBack = Handler<const FBShareResult&>;

    // If this is false, every share fails.
    static bool IsSupported();

    void Init() override;
    // If the request to the game server fails, the player sees an alert, and the callback isn't called.
    void ShareLink(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                   const std::string& contents, int64_t conditionValue, ShareCallBack callback);

private:
    // Calls `done` in any case. `m_CanPost` tells whether the service has started.
    void StartService(Handler<> done);
    void FacebookReward(int boastID, int64_t conditionValue, const Sharing::Link& link, const ShareCallBack& callback);

    bool m_CanPost = false;
};

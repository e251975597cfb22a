#include "Project/Global/Managers/Account/AccountManager.h"

#include "Project/Global/Managers/Social/FacebookSocial.h"
#include "Project/Global/Managers/Social/GoogleSocial.h"

using enum GLEnum::LoginType;

namespace
{
MutablePtr<SocialBase> MakeSocial(GLEnum::LoginType loginType)
{
    switch (loginType)
    {
    case GooglePlayID: return MakePtr<GoogleSocial>();
    case GameCenterID: return MakePtr<GameCenterSocial>();
    case FacebookID: return MakePtr<FacebookSocial>();
    default: return MakePtr<DummySocial>();
    }
}
} // namespace

bool AccountManager::IsSocialSupport() const
{
    return LoginType() == GooglePlayID || LoginType() == GameCenterID || LoginType() == FacebookID;
}

ISocialManager& AccountManager::SocialMgr()
{
    SetSocialData();
    return *m_SocialManager;
}

void AccountManager::SetSocialData()
{
    if (m_SocialManager && m_SocialType == LoginType())
        return;
    m_SocialType = LoginType();
    m_SocialManager = MakeSocial(m_SocialType);
    m_SocialManager->Init();
}

void AccountManager::FacebookShare(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                                   const std::string& contents, int64_t conditionValue,
                                   Handler<const FBShareResult&> callback)
{
    if (!m_FacebookSocial)
        m_FacebookSocial = std::dynamic_pointer_cast<FacebookSocial>(m_SocialManager.Shared());
    if (!m_FacebookSocial)
        m_FacebookSocial = MakePtr<FacebookSocial>();
    m_FacebookSocial->ShareLink(facebookBoastData, title, contents, conditionValue, std::move(callback));
}

void AccountManager::FacebookShare(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                                   const std::string& contents, Handler<const FBShareResult&> callback)
{
    FacebookShare(facebookBoastData, title, contents, -1, std::move(callback));
}

ISocialManager& SocialMgr()
{
    return AccountMgr().SocialMgr();
}

#include "Project/Global/Managers/Permission/PermissionManager.h"

#include "Engine/Device/Permissions.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Account/AccessConfirmPopup/AccessConfirmPopup.h"

namespace
{
const Permissions::Names REQUIRED_RIGHTS = {"WRITE_EXTERNAL_STORAGE"};
}

void PermissionManager::CheckPermissions(Handler<> checkComplete)
{
    if (!Build::IsAndroidReqPermission())
    {
        const ConfigData& config = Config();
        if (config.AppAccessPermision())
            return checkComplete();
        config.AppAccessPermision.Set(true);
        return PermissionInfoPopup(checkComplete);
    }
    if (App().Single<Permissions>().Denied(REQUIRED_RIGHTS).empty())
        return checkComplete();
    m_CheckComplete = checkComplete;
    PermissionInfoPopup(HANDLER(RequestAllPermission));
}

void PermissionManager::PermissionInfoPopup(Handler<> nextProcess)
{
    PopupMgr().ShowPopup<AccessConfirmPopup>()->SetDestroyCallBack(std::move(nextProcess));
}

void PermissionManager::RequestAllPermission()
{
    App().Single<Permissions>().Request(REQUIRED_RIGHTS, HANDLER(OnRequestResult));
}

void PermissionManager::OnRequestResult(const std::vector<std::string>& denied)
{
    if (std::ranges::find_first_of(denied, REQUIRED_RIGHTS) != denied.end())
        GL::ApplicationExit();
    else
        StartRoutine(Complete());
}

Routine PermissionManager::Complete()
{
    co_await NextFrame();
    std::exchange(m_CheckComplete, {})();
}

#include "Project/Global/Managers/Permission/PermissionManager.h"

#include "Engine/Device/Permissions.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Account/AccessConfirmPopup/AccessConfirmPopup.h"

PermissionManager::Names PermissionManager::GetRequiredPermission(const std::vector<PermissionData>& permissions)
{
    std::vector<PermissionData> required = permissions;
    std::erase_if(required, [](const PermissionData& permission) { return !permission.IsRequired; });
    return GetAllPermission(required);
}

PermissionManager::Names PermissionManager::GetAllPermission(const std::vector<PermissionData>& permissions)
{
    Names names;
    for (const PermissionData& permission : permissions)
        names.push_back(permission.Permission);
    return names;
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
    if (App().Single<Permissions>().Denied(GetRequiredPermission(m_Permissions)).empty())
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
    App().Single<Permissions>().Request(GetAllPermission(m_Permissions), HANDLER(OnRequestResult));
}

void PermissionManager::OnRequestResult(const Names& denied)
{
    if (std::ranges::find_first_of(denied, GetRequiredPermission(m_Permissions)) != denied.end())
        GL::ApplicationExit();
    else
        StartRoutine(Complete());
}

Routine PermissionManager::Complete()
{
    co_await NextFrame();
    std::exchange(m_CheckComplete, {})();
}

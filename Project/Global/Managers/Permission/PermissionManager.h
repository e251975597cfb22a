#pragma once

#include "Engine/Scene/Component.h"

// Requests the permissions that the game needs on a phone. It explains them before the system asks the player, and ends
// the game if a required one is refused. Some systems grant all permissions at installation; there the explanation is
// shown only once.
class PermissionManager : public Component
{
public:
    struct PermissionData
    {
        std::string Permission;
        bool IsRequired = true;
    };
    using Names = std::vector<std::string>;

    std::vector<PermissionData> m_Permissions{{"WRITE_EXTERNAL_STORAGE"}};

    static Names GetRequiredPermission(const std::vector<PermissionData>& permissions);
    static Names GetAllPermission(const std::vector<PermissionData>& permissions);

    // Calls `checkComplete` when the game has all required permissions.
    void CheckPermissions(Handler<> checkComplete);

private:
    static void PermissionInfoPopup(Handler<> nextProcess);
    void RequestAllPermission();
    void OnRequestResult(const Names& denied);
    Routine Complete();

    Handler<> m_CheckComplete;
};

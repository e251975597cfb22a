#pragma once

#include "Engine/Scene/Component.h"

// Sees to the rights that the game uses on a phone: it explains them before the system asks, and ends the game when a
// required one is refused. A system that grants them at installation shows the explanation once.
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

    // Calls back once the game may go on.
    void CheckPermissions(Handler<> checkComplete);

private:
    static void PermissionInfoPopup(Handler<> nextProcess);
    void RequestAllPermission();
    void OnRequestResult(const Names& denied);
    Routine Complete();

    Handler<> m_CheckComplete;
};

#include "Project/Popup/Dialogs/LoadingPopup/LoadingPopup.h"

#include "Engine/Core/Format.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"

void LoadingPopup::FindObjects()
{
    LoadingCover::FindObjects();
    HttpNetMgr().OnSlowDownload.Add(
        {this, [this](int64_t, double share) { SetMessage(Format("{0:0.00}%", 100 * share)); }});
}
